/*
 * Splits a movement's name into what is done and the part it is done to, and translates the part
 * word by word for the English text. Texts.Of receives the Turkish name along with the English
 * one.
 */
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Packages name what opens and closes in Turkish, as "Aç: Sol kapak". Other languages have it word by word; a word that is not known stays.</summary>
static class MovementNames
{
    /// <summary>
    /// Case is ignored, so "Sol" and "sol" both find "left".
    /// </summary>
    static readonly Dictionary<string, string> words = new(StringComparer.OrdinalIgnoreCase)
    {
        ["1."] = "first", ["2."] = "second", ["3."] = "third", ["4."] = "fourth", ["5."] = "fifth", ["6."] = "sixth",
        ["sol"] = "left", ["sağ"] = "right", ["orta"] = "middle", ["üst"] = "upper", ["alt"] = "lower", ["köşe"] = "corner",
        ["kapak"] = "door", ["kapağı"] = "door", ["kapı"] = "door", ["kanat"] = "sash", ["kanadı"] = "leaf", ["çerçeve"] = "frame",
        ["çekmece"] = "drawer", ["çekmecesi"] = "drawer", ["sepet"] = "basket", ["kalkar"] = "lift-up", ["sürgü"] = "sliding", ["tepsi"] = "tray",
        ["buzdolabı"] = "fridge", ["dondurucu"] = "freezer", ["fırın"] = "oven", ["mikrodalga"] = "microwave", ["makine"] = "machine"
    };

    public static string Shown(string movement)
    {
        // Only the first ": " divides, so a later one stays in the part; a name without any is
        // shown as it is.
        if (movement.Split(": ", 2) is not [var what, var part]) return movement;
        return what == "Aç" ? Texts.Of(movement, $"Open: {InEnglish(part)}") : what == "Kapat" ? Texts.Of(movement, $"Close: {InEnglish(part)}") : movement;
    }

    /// <summary>
    /// "2. çekmece" becomes "second drawer", while "2. raf" becomes "second raf", as "raf" is not
    /// in the table.
    /// </summary>
    internal static string InEnglish(string part) => string.Join(' ', part.Split(' ').Select(word => words.GetValueOrDefault(word, word)));
}
