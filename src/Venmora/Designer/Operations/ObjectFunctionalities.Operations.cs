using System.Globalization;
using System.Numerics;
using Engine;
using Venmora.Backend;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Designer;

/// <remarks>What is typed for the selected product. Operations that read a number return why they refuse it, or nothing.</remarks>
public sealed partial class ObjectFunctionalities
{
    /// <summary>What the operations work on: the selected product, or the members of the group.</summary>
    public IReadOnlyList<SceneObject> Grouped => group.Targets;

    /// <summary>The side that was typed last: "W", "H" and "D" for the sizes, "H1" for the height above the floor.</summary>
    public string FunctionalityMode { get; private set; } = "W";

    /// <summary>The typed step in centimetres.</summary>
    public string DegisimMiktari { get; set; } = "";

    public string? WidthMode(string typed) => Enter("W", typed);

    public string? HeightMode(string typed) => Enter("H", typed);

    public string? DepthMode(string typed) => Enter("D", typed);

    public string? GroundHeightMode(string typed) => typed.Length == 0 ? null : Enter("H1", typed);

    string? Enter(string mode, string typed)
    {
        FunctionalityMode = mode;
        if (!Numbers.TryRead(typed, out float centimetres))
            return Texts.Of("Bir sayı yazın.", "Type a number.");
        if (mode == "H1")
            return centimetres < 0 ? Texts.Of("0 veya daha büyük bir sayı yazın.", "Type 0 or more.") : heightChanged(centimetres);
        if (centimetres <= 0)
            return Texts.Of("0'dan büyük bir sayı yazın.", "Type a number above 0.");
        return mode switch
        {
            "W" => ChangeScale(centimetres, 0, 0),
            "H" => ChangeScale(0, centimetres, 0),
            _ => ChangeScale(0, 0, centimetres),
        };
    }

    /// <summary>In centimetres; 0 leaves a side as it is.</summary>
    public string? ChangeScale(float width, float height, float depth) => steps.Resize(width, height, depth);

    /// <summary>Centimetres from the floor.</summary>
    public string? heightChanged(float height) => steps.Raise(height);

    /// <summary>What a mode stands for now, in centimetres; no number when members of a group differ.</summary>
    public float ValueOf(string mode)
    {
        if (Grouped is not [var first, ..])
            return 0;
        var value = Of(first);
        return Grouped.All(product => Math.Abs(Of(product) - value) < 0.05f) ? value : float.NaN;

        float Of(SceneObject product) =>
            mode switch
            {
                "W" => ProductSize.Of(product).X,
                "H" => ProductSize.Of(product).Y,
                "D" => ProductSize.Of(product).Z,
                _ => ProductSteps.HeightOf(product, bench.Room),
            };
    }

    public string? Increment() => Count(1);

    public string? Decrement() => Count(-1);

    string? Count(int direction) =>
        StepLength is not { } step
            ? StepProblem
            : Enter(FunctionalityMode, (ValueOf(FunctionalityMode) + direction * step * 100).ToString("0.#", CultureInfo.InvariantCulture));

    /// <summary>In metres; 5 cm until something is typed, nothing when that is no number.</summary>
    float? StepLength =>
        DegisimMiktari.Length == 0 ? 0.05f
        : Numbers.TryRead(DegisimMiktari, out float typed) && typed > 0 ? typed / 100
        : null;

    /// <summary>Why the typed step cannot be used.</summary>
    public string? StepProblem =>
        StepLength is null ? Texts.Of("Adım için 0'dan büyük bir sayı yazın.", "Type a number above 0 for the step.") : null;

    /// <summary>Moves an object beside its siblings: to its parent's left, up and closer.</summary>
    public static void objectPositionProperty(float x, float y, float z, SceneObject obj) => obj.LocalPosition += new Vector3(-x, y, -z);

    public string? Forward() => Step(0, 1);

    public string? Back() => Step(0, -1);

    public string? Left() => Step(-1, 0);

    public string? Right() => Step(1, 0);

    string? Step(int right, int ahead)
    {
        if (StepLength is not { } step)
            return StepProblem;
        steps.Step(right * step, ahead * step);
        return null;
    }

    /// <summary>Turns by the typed degrees.</summary>
    public string? RotateItem(string typed) =>
        typed.Trim().Length == 0 ? null
        : Numbers.TryRead(typed.Replace("°", ""), out float degrees) ? steps.Turn(degrees % 360)
        : Texts.Of("Bir sayı yazın.", "Type a number.");
}
