using System.Text.Json.Nodes;

namespace LocalServer.Packing;

/// <summary>Cards that a catalogue adds to the library: categories, sub-categories and what lies in them.</summary>
static class CardPackage
{
    /// <param name="List">"Texture" or "Object": whose cards they are.</param>
    /// <param name="Level">"Category", "SubCategory" or "Content".</param>
    /// <param name="Parent">The name of the card above; empty for one that only describes what the library has.</param>
    /// <param name="Tells">More fields of a texture's card.</param>
    public sealed record Card(
        string List,
        string Level,
        string Code,
        Wording Name,
        string Parent,
        string Picture,
        int Group,
        int Surface,
        string Sample,
        Dictionary<string, string>? Tells = null,
        Dictionary<string, string>? TellsInEnglish = null
    );

    public static void Add(PackageWriter package, IEnumerable<Card> cards)
    {
        foreach (var card in cards)
        {
            var extras = new Extras { Tag = $"{card.Level}Item{card.List}" };
            switch (card.Level, card.List)
            {
                case ("Category", _):
                    extras.Add(
                        "CategoryProperties",
                        ("KategorininIsmi", card.Name.Tr),
                        ("KategorininIsmiEN", card.Name.En),
                        ("PreviewURL", card.Picture),
                        ("altKategorisiVarMi", true)
                    );
                    break;
                case ("SubCategory", _):
                    extras.Add(
                        "SubCategoryProperties",
                        ("AltKategorininIsmi", card.Name.Tr),
                        ("AltKategorininIsmiEN", card.Name.En),
                        ("hangiKategoriyeAit", card.Parent),
                        ("PreviewURL", card.Picture)
                    );
                    break;
                case (_, "Texture") when card.Tells is { } tells:
                    extras
                        .Add(
                            "TextureProperties",
                            ((string, JsonNode?)[])[("kodu", card.Code), ("MaterialAddress", card.Code), .. Fields(tells)]
                        )
                        .Add("TexturePropertiesEN", Fields(card.TellsInEnglish ?? []));
                    break;
                case (_, "Texture"):
                    extras
                        .Add(
                            "TextureProperties",
                            ("kodu", card.Code),
                            ("dokuAdi", card.Name.Tr),
                            ("MaterialAddress", card.Code),
                            ("PreviewURL", card.Picture),
                            ("Version", 1),
                            ("Kategori", card.Group),
                            ("Dokular", card.Surface),
                            ("KartelaKodu", card.Sample),
                            ("enAltKategorisi", card.Parent)
                        )
                        .Add("TexturePropertiesEN", ("kodu", card.Code), ("dokuAdi", card.Name.En));
                    break;
                default:
                    extras
                        .Add(
                            "ObjectProperties",
                            ("kodu", card.Code),
                            ("objeninIsmi", card.Name.Tr),
                            ("urunSayfaURL", card.Code),
                            ("PreviewURL", card.Picture),
                            ("Version", 1),
                            ("enAltKategorisi", card.Parent)
                        )
                        .Add("ObjectPropertiesEN", ("kodu", card.Code), ("objeninIsmi", card.Name.En));
                    break;
            }
            // Names hold no "/", which separates them in paths.
            package.AddRoot((card.Code.Length > 0 ? card.Code : card.Name.Tr).Replace('/', ' ')).Extras = extras.ToJson();
        }
    }

    static (string, JsonNode?)[] Fields(Dictionary<string, string> texts) => [.. texts.Select(text => (text.Key, (JsonNode?)text.Value))];
}
