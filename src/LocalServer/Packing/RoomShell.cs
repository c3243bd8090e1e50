/*
 * Computes the faces of a room's floor, ceiling and walls from the corners of its plan and the
 * products that need a hole. Work is done in plan coordinates, and room.Place brings each corner
 * of a face into the package's space. Openings supplies the holes both to Wall, which leaves them
 * out, and to Floor, which goes on below those that reach the ground. The corners may run either
 * way round, so the order of a face's points is adapted to make it look into the room.
 */
using System.Numerics;

namespace LocalServer.Packing;

/// <summary>The inside of a room with right angles: its floor, ceiling and walls with openings for doors and windows.</summary>
sealed class RoomShell(ContentLists lists, Room room)
{
    /// <summary>So far the floor goes on below doors: through the gap under a door one would see the garden.</summary>
    const float Threshold = .3f;

    const float Overlap = .003f;

    public Faces Floor()
    {
        var faces = Level(0, true);
        for (var i = 0; i < room.Corners.Length; i++)
        {
            var along = Vector2.Normalize(At(i + 1) - At(i));
            // A right angle to the wall. In a clockwise room the wall from (0, 0) to (0, 4) runs
            // along (0, 1), which gives (1, 0), into the room; the −1 makes it (−1, 0), out of it.
            var outwards = new Vector2(along.Y, -along.X) * (RunsClockwise ? -1 : 1);
            foreach (var (left, right, _, _) in Openings(i).Where(o => o.Bottom < .001f))
            {
                // Opposite corners of the strip; which one is lower depends on the wall's
                // direction, so Min and Max sort them for Field.
                var (a, b) = (At(i) + along * left, At(i) + along * right + outwards * Threshold);
                faces.Add(Field(Vector2.Min(a, b), Vector2.Max(a, b), 0, true));
            }
        }
        return faces;
    }

    public Faces Ceiling() => Level(room.Height, false);

    public Faces Wall(int index)
    {
        var (from, to) = (At(index), At(index + 1));
        var length = Vector2.Distance(from, to);
        var along = (to - from) / length;
        var openings = Openings(index);

        var faces = new Faces();
        // Cuts the wall into upright strips at the sides of its openings. A wall 4 m long and 2.5
        // m high with an opening from 1 to 1.9 and up to 2.1 gives two full strips, 0 to 1 and 1.9
        // to 4, and between them a face from 2.1 to 2.5.
        float[] edges = [0, .. openings.SelectMany(o => new[] { o.Left, o.Right }).Order(), length];
        foreach (var (left, right) in edges.Zip(edges.Skip(1)))
        {
            var bottom = 0f;
            // A strip lies wholly within an opening or wholly beside it, so its middle decides.
            // The order is from the bottom up, since each opening's top is where the next piece
            // begins.
            foreach (var opening in openings.Where(o => o.Left < (left + right) / 2 && o.Right > (left + right) / 2).OrderBy(o => o.Bottom))
            {
                Add(bottom, opening.Bottom);
                bottom = opening.Top;
            }
            Add(bottom, room.Height);

            void Add(float low, float high)
            {
                if (right - left < .001f || high - low < .001f)
                    return;
                var (a, b) = (from + along * left, from + along * right);
                Vector3[] face =
                [
                    room.Place(a.X, low, a.Y),
                    room.Place(b.X, low, b.Y),
                    room.Place(b.X, high, b.Y),
                    room.Place(a.X, high, a.Y),
                ];
                // The points go counter-clockwise seen from the room if the plan runs clockwise;
                // otherwise they must be reversed, or the wall would face outwards.
                if (!RunsClockwise)
                    Array.Reverse(face);
                faces.Add(face);
            }
        }
        return faces;
    }

    /// <summary>
    /// The wall reaches a little over every frame, or daylight would show in the seam. Left and right are counted from its first corner.
    /// </summary>
    List<(float Left, float Right, float Bottom, float Top)> Openings(int wall) =>
        [
            .. room
                .Products.Where(p => p.Wall == wall)
                .Select(p => (Placed: p, Product: lists.Product(p.Code)))
                .Where(o => Kinds.NeedsHole(o.Product))
                .Select(o =>
                {
                    // Projects the product's place onto the wall, which gives its distance from
                    // the first corner. At 2 m and with a width of 90 cm, the opening runs from
                    // 1.553 to 2.447.
                    var middle = Vector2.Dot(new Vector2(o.Placed.X, o.Placed.Z) - At(wall), Vector2.Normalize(At(wall + 1) - At(wall)));
                    var half = o.Product.SizeCm[0] / 200;
                    return (
                        middle - half + Overlap,
                        middle + half - Overlap,
                        o.Placed.Y < Overlap ? 0 : o.Placed.Y + Overlap,
                        o.Placed.Y + o.Product.SizeCm[1] / 100 - Overlap
                    );
                }),
        ];

    Vector2 At(int corner) => new(room.Corners[corner % room.Corners.Length]);

    /// <summary>
    /// Twice the signed area by the shoelace formula; with x to the right and z up the page it is
    /// negative for clockwise corners.
    /// </summary>
    bool RunsClockwise => Enumerable.Range(0, room.Corners.Length).Sum(i => At(i).X * At(i + 1).Y - At(i + 1).X * At(i).Y) < 0;

    /// <summary>One face for each field between the corners' lines that lies in the room.</summary>
    Faces Level(float height, bool seenFromAbove)
    {
        var faces = new Faces();
        // An L with the corners (0, 0), (0, 4), (2, 4), (2, 2), (5, 2), (5, 0) has the lines x 0,
        // 2, 5 and z 0, 2, 4, thus four fields. The middle of the last, (3.5, 3), lies outside, so
        // three faces remain.
        var xs = room.Corners.Select(c => c[0]).Distinct().Order().ToList();
        var zs = room.Corners.Select(c => c[1]).Distinct().Order().ToList();
        foreach (var (west, east) in xs.Zip(xs.Skip(1)))
        foreach (var (south, north) in zs.Zip(zs.Skip(1)))
            if (IsInside((west + east) / 2, (south + north) / 2))
                faces.Add(Field(new(west, south), new(east, north), height, seenFromAbove));
        return faces;
    }

    Vector3[] Field(Vector2 low, Vector2 high, float height, bool seenFromAbove)
    {
        Vector3[] face =
        [
            room.Place(low.X, height, low.Y),
            room.Place(low.X, height, high.Y),
            room.Place(high.X, height, high.Y),
            room.Place(high.X, height, low.Y),
        ];
        if (seenFromAbove)
            Array.Reverse(face);
        return face;
    }

    bool IsInside(float x, float z)
    {
        var inside = false;
        for (var i = 0; i < room.Corners.Length; i++)
        {
            var (a, b) = (At(i), At(i + 1));
            // Counts the walls crossed on the way towards +x; an odd number means inside. The
            // first test passes over walls that run along x, so the division never meets a zero.
            if (a.Y > z != b.Y > z && x < (b.X - a.X) * (z - a.Y) / (b.Y - a.Y) + a.X)
                inside = !inside;
        }
        return inside;
    }
}
