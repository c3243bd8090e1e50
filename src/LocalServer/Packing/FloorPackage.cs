using System.Numerics;

namespace LocalServer.Packing;

/// <summary>
/// A piece of floor for the consumer catalogue. Its boards end as they are laid, so that the kinds differ at the edge.
/// The first child is the surface that takes the chosen material.
/// </summary>
static class FloorPackage
{
    const float Width = 3.9f,
        Depth = 2.2f;

    /// <param name="Rows">Rows of boards across the floor.</param>
    /// <param name="Steps">How far the ends of neighbouring rows are apart, in turn.</param>
    /// <param name="Slant">How far a board's end leans over its width.</param>
    sealed record Laying(string Material, float Thickness, int Rows, float[] Steps, float Slant);

    static readonly Laying[] layings =
    [
        new("parke_mese_dogal", .020f, 11, [0, .14f, .05f, .19f], 0),
        new("balik_mese_dogal", .020f, 22, [0, .10f], 0),
        new("sevron_mese_dogal", .020f, 10, [0, 0], .22f),
        new("laminat_tik", .008f, 11, [0, .09f, .18f], 0),
    ];

    public static IEnumerable<int> Numbers => Enumerable.Range(1, layings.Length);

    public static void Add(PackageWriter package, int number)
    {
        var laying = layings[number - 1];
        var (top, edge) = (new Faces(), new Faces());
        for (var row = 0; row < laying.Rows; row++)
        {
            var (front, back) = (Depth / 2 - Depth * row / laying.Rows, Depth / 2 - Depth * (row + 1) / laying.Rows);
            var step = laying.Steps[row % laying.Steps.Length];
            // Slanted ends point to and fro, row by row.
            var (near, far) = row % 2 == 0 ? (step, step + laying.Slant) : (step + laying.Slant, step);
            Vector3 a = new(-Width / 2 + near, 0, front),
                b = new(Width / 2 - near, 0, front),
                c = new(Width / 2 - far, 0, back),
                d = new(-Width / 2 + far, 0, back);
            top.Add(a, b, c, d);
            edge.Add(Down(a), Down(b), b, a);
            edge.Add(Down(b), Down(c), c, b);
            edge.Add(Down(c), Down(d), d, c);
            edge.Add(Down(d), Down(a), a, d);
        }

        var root = package.AddRoot("zemin");
        Show("yuzey", top);
        Show("kenar", edge);

        Vector3 Down(Vector3 point) => point with { Y = -laying.Thickness };
        void Show(string name, Faces faces) => root.CreateNode(name).Mesh = faces.ToMesh(package, name, laying.Material);
    }
}
