/*
 * Compares two ways of writing and reading the same generated design: the program's own ToJSON and
 * RecordJson, and JsonConvert with its defaults. Run makes the design and its text once, and
 * Report prints the median of each way side by side. Both readers get the text that ToJSON wrote,
 * so they work on equal input.
 */
using System.Diagnostics;
using Newtonsoft.Json;
using Venmora.Backend;

/// <summary>A design of 300 placed objects, written and read; each should take less than 10 ms.</summary>
static class RecordsBench
{
    public static void Run()
    {
        var design = new RoomDesignDTO { Id = 1, CustomerRoomProducts = [.. Enumerable.Range(1, 300).Select(PlacedObject)] };
        var json = design.ToJSON();

        // Length counts characters, and the whole division drops the remainder.
        Console.WriteLine($"Design of 300 placed objects, {json.Length / 1024} KB     records   library defaults");
        Report("written", () => design.ToJSON(), () => JsonConvert.SerializeObject(design));
        Report("read", () => RecordJson.Read<RoomDesignDTO>(json), () => JsonConvert.DeserializeObject<RoomDesignDTO>(json));
    }

    static void Report(string what, Action records, Action baseline) =>
        Console.WriteLine($"  {what, -40}{Median(records), 8:F2} ms {Median(baseline), 8:F2} ms");

    /// <summary>
    /// Runs the step 151 times. The 50 rounds with a negative index are not stored and only warm up
    /// the code; the other 101 fill the array, whose odd length gives a true middle at index 50.
    /// </summary>
    static double Median(Action step)
    {
        var times = new double[101];
        for (var i = -50; i < times.Length; i++)
        {
            var start = Stopwatch.GetTimestamp();
            step();
            if (i >= 0)
                times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        Array.Sort(times);
        return times[times.Length / 2];
    }

    /// <summary>
    /// The number goes into codes, ids and element names, so that the 300 objects do not repeat one
    /// another. With four textures and four selections each, the design holds 1,200 of both.
    /// </summary>
    static DesignObjectDTO PlacedObject(int number)
    {
        // This state is written to text of its own and stored in ObjectText, so the design carries
        // JSON inside a JSON string, whose quotes must be escaped and read back.
        var state = new tovakDTO { doorName = "UnderKitchenObject", aksBulColl = "3" };
        state.SetSizes(60, 72.5f, 35);
        var placed = new DesignObjectDTO
        {
            Id = number,
            ProductId = 1000 + number,
            ProductCode = $"K{number}",
            ClientObjectId = $"K{number}_{number}",
            ProductUrl = $"mutfak/alt/K{number}",
            ProductTitle = "Alt dolap",
            Price = 1234.56m,
            Quantity = 1,
            ProductUnit = "Adet",
            RotationY = 270000,
            ScaleX = 5000,
            ScaleY = 5000,
            ScaleZ = 5000,
            ObjectText = RecordJson.WritePlain(state),
            CustomerRoomProductTextures =
            [
                .. Enumerable
                    .Range(0, 4)
                    .Select(part => new CustomerRoomProductTexture
                    {
                        ProductId = number,
                        ElementName = $"Part{part}|K{number}|wood",
                        MaterialAddress = "Mese01|RGBA(1.000, 1.000, 1.000, 1.000)",
                    }),
            ],
            CustomerRoomProductSelections =
            [
                .. Enumerable
                    .Range(0, 4)
                    .Select(choice => new CustomerRoomProductSelection
                    {
                        CustomerRoomProductId = number,
                        CatalogPropertyId = choice,
                        SelectionId = choice,
                        SelectionText = "Beyaz",
                    }),
            ],
        };
        // The position depends on the number too: object 100 gets about 37, -3 and 11.
        placed.MapPosition(number * 0.37f, -3, number * 0.11f);
        return placed;
    }
}
