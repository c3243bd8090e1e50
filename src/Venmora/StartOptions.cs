/*
 * Turns the command line into one immutable record of options. Read goes through the arguments
 * from left to right and replaces the record with a changed copy at each option, so the last one
 * counts when an option is repeated. ReadSize and ReadScale check the form and range of their
 * values. Whatever is not understood ends the reading with a FormatException that quotes it.
 */
namespace Venmora;

/// <summary>What can be said when the program is started.</summary>
public sealed record StartOptions
{
    /// <summary>
    /// Written by hand beside the switch in Read, so a new option needs a line here and a case
    /// there.
    /// </summary>
    public const string Help = """
        Venmora draws rooms, furnishes them and makes offers.

          --sales            opens the sales flow at once, without the catalogue's language choice
          --designer         opens the designer with an empty room, without signing in
          --room CODE        shows one of the demo's furnished rooms, such as mutfak_adacayi
          --kiosk            runs the designer as a terminal in a shop does: with a room of its own and the library over the whole window
          --sheet            shows every widget of the interface in every state
          --data FOLDER      keeps everything there
          --settings FILE    reads the settings from there
          --size 1440x900    the window's size
          --scale 2          pixels for each unit of the interface, in place of the display's own scale
          --offline          behaves as without a network
          --reset            brings the local server's demo data back
          --help             shows this text
        """;

    public bool Sales { get; init; }
    public bool Designer { get; init; }
    public bool Kiosk { get; init; }
    public bool Sheet { get; init; }
    public string? Room { get; init; }
    public string? DataFolder { get; init; }
    public string? SettingsFile { get; init; }
    public (int Width, int Height) Size { get; init; } = (1440, 900);
    /// <summary>
    /// Null when no scale was asked for, which is different from asking for 1.
    /// </summary>
    public float? Scale { get; init; }
    public bool Offline { get; init; }
    public bool Reset { get; init; }

    /// <summary>For tests: there is no display, and pictures are read back.</summary>
    public bool Offscreen { get; init; }

    /// <summary>For measuring: the program ends with its first picture, which nobody sees.</summary>
    public bool OnlyFirstPicture { get; init; }
    public bool ShowHelp { get; init; }

    /// <exception cref="FormatException">Tells what was not understood.</exception>
    public static StartOptions Read(IReadOnlyList<string> arguments)
    {
        var options = new StartOptions();
        for (var i = 0; i < arguments.Count; i++)
        {
            var name = arguments[i];
            // Moves the loop's own index, so that the value is not read as an option afterwards.
            // In "--room mutfak_adacayi --sales" it goes from 0 to 1 for the code, and the loop
            // continues at 2. An option that needs a value but comes last throws.
            string Value() => ++i < arguments.Count ? arguments[i] : throw new FormatException($"{name} needs a value.");
            // Names must match exactly, including case. Offscreen is set only along with
            // --first-picture.
            options = name switch
            {
                "--sales" => options with { Sales = true },
                "--designer" => options with { Designer = true },
                "--kiosk" => options with { Kiosk = true },
                "--sheet" => options with { Sheet = true },
                "--room" => options with { Room = Value() },
                "--data" => options with { DataFolder = Value() },
                "--settings" => options with { SettingsFile = Value() },
                "--size" => options with { Size = ReadSize(Value()) },
                "--scale" => options with { Scale = ReadScale(Value()) },
                "--offline" => options with { Offline = true },
                "--reset" => options with { Reset = true },
                "--first-picture" => options with { OnlyFirstPicture = true, Offscreen = true },
                "--help" or "-h" => options with { ShowHelp = true },
                _ => throw new FormatException($"The option {name} is not known. --help lists all of them."),
            };
        }
        return options;
    }

    /// <summary>
    /// "1440x900" splits into two numbers and gives (1440, 900). "1440" has one part and "300x900"
    /// is narrower than 320, so both throw. The limits themselves are allowed.
    /// </summary>
    static (int, int) ReadSize(string text)
    {
        var parts = text.Split('x');
        return
            parts.Length == 2
            && int.TryParse(parts[0], out var width)
            && int.TryParse(parts[1], out var height)
            && width is >= 320 and <= 16384
            && height is >= 240 and <= 16384
            ? (width, height)
            : throw new FormatException($"\"{text}\" is no window size. One looks like 1440x900.");
    }

    /// <summary>
    /// The invariant culture reads "1.5" alike on every system. A comma counts as a thousands
    /// separator, so "1,5" becomes 15 and is refused as out of range.
    /// </summary>
    static float ReadScale(string text) =>
        float.TryParse(text, System.Globalization.CultureInfo.InvariantCulture, out var scale) && scale is >= 0.5f and <= 4
            ? scale
            : throw new FormatException($"\"{text}\" is no scale. It lies between 0.5 and 4.");
}
