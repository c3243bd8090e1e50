/*
 * Shows the pictures of a fixed list of rooms in turn, each fading in over the last. Load fills
 * the list, Update counts the time and calls Next, Show takes over the new picture and Draw paints
 * the change. The list with its pictures and the current index are static, so all instances share
 * them, while the timer and the two pictures of a fade belong to each one.
 */
using System.Collections;
using System.Numerics;
using Engine;
using Venmora.Backend;

namespace Venmora.Shell;

/// <summary>
/// Shows rooms of the house one after the other, and says which one it is. All of these pictures go on where another one stopped.
/// </summary>
public sealed class RoomPictures : Graphic, IUpdate
{
    sealed record Room(string Code, (string Turkish, string English) Name, (string Turkish, string English) Line)
    {
        /// <summary>
        /// Null until loaded; Next passes over such rooms. Once set, it serves every later instance
        /// without another request.
        /// </summary>
        public Texture? Picture { get; set; }
    }

    static readonly Room[] rooms =
    [
        new("salon_kiyi", ("Kıyı Salon", "Shore Living Room"), ("Meşe çıta panel, açık meşe parke", "Slatted oak, light oak floor")),
        new("mutfak_adacayi", ("Adaçayı Mutfak", "Sage Kitchen"), ("Adaçayı kapaklar, mermer tezgâh", "Sage fronts, marble worktop")),
        new("yatak_ruya", ("Rüya Yatak Odası", "Dream Bedroom"), ("Kireç boya duvar, keten başlık", "Limewash wall, linen headboard")),
        new(
            "mutfak_orman",
            ("Orman Mutfak", "Forest Kitchen"),
            ("Orman yeşili dolaplar, hasır sarkıt", "Forest-green units, rattan pendant")
        ),
    ];

    const float ChangeTime = 4,
        Fade = 0.8f,
        LeastWidthForCaption = 240,
        LeastWidthForDots = 360;

    /// <summary>
    /// Index into rooms, always within its length because Next takes the remainder.
    /// </summary>
    static int current;

    float timer;
    /// <summary>
    /// The picture in view and the one it replaces. Both are null until Show finds the first.
    /// </summary>
    Texture? shown,
        before;
    /// <summary>
    /// When the current fade began, on the clock's real time.
    /// </summary>
    double since;

    /// <summary>The picture's caption, hidden until there is a picture.</summary>
    public SceneObject? Caption { get; init; }
    public Text? NameText { get; init; }
    public Text? LineText { get; init; }

    /// <summary>A mark for each picture, the current one longer.</summary>
    public SceneObject? Dots { get; init; }

    public static int Count => rooms.Length;

    /// <summary>The room that is seen.</summary>
    public static string Current => rooms[current].Code;

    protected override void OnEnabled()
    {
        Translation.Changed += WriteCaption;
        Object.Rect.SizeChanged += WriteCaption;
        Run(Load());
        timer = 0;
        Show();
        // The language may have changed meanwhile.
        WriteCaption();
    }

    protected override void OnDisabled()
    {
        Translation.Changed -= WriteCaption;
        Object.Rect.SizeChanged -= WriteCaption;
    }

    /// <summary>The first room comes with the program: without a connection there is at least that one.</summary>
    static Texture FirstPicture()
    {
        // The resource has to be embedded under exactly this name, the code of the first room with
        // ".jpg".
        using var stream = typeof(RoomPictures).Assembly.GetManifestResourceStream($"{rooms[0].Code}.jpg")!;
        using var bytes = new MemoryStream();
        stream.CopyTo(bytes);
        return Texture.FromFile(bytes.ToArray(), rooms[0].Code);
    }

    static IEnumerator Load()
    {
        rooms[0].Picture ??= FirstPicture();
        // Begins with the current room: from index 2 the order is 2, 3, 0, 1. The filter is
        // evaluated as the loop goes on, so a room that another instance has filled meanwhile is
        // not asked for again.
        foreach (var room in rooms.Skip(current).Concat(rooms.Take(current)).Where(room => room.Picture is null))
        {
            var copy = $"room-{room.Code}.jpg";
            var request = HttpRequest.GetPicture($"{ProjectConfiguration.basePreviewURL}oda_{room.Code}.jpg");
            yield return request;
            if (request.Picture is not null)
                KeptFile.Write(copy, request.Bytes);
            else
            {
                // Without a connection the rooms of the last time are shown.
                request = HttpRequest.ReadPicture(DataFolder.Current.File(copy));
                yield return request;
            }
            // When the kept copy gives nothing either, this stays null, and the next Load tries
            // the room again.
            room.Picture = request.Picture;
        }
    }

    void IUpdate.Update()
    {
        timer += Object.World!.Clock.RealDelta;
        // Until there is a first picture, each frame looks whether it has arrived.
        if (shown is null)
            Show();
        if (timer > ChangeTime)
            Next();
    }

    /// <summary>Goes on to the next room of which there is a picture.</summary>
    public void Next()
    {
        timer = 0;
        // Looks at every other room once: from 3 of 4 it tries 4, 5 and 6, which are the rooms 0,
        // 1 and 2. If none has a picture, the current one stays.
        for (var next = current + 1; next < current + rooms.Length; next++)
            if (rooms[next % rooms.Length].Picture is not null)
            {
                current = next % rooms.Length;
                break;
            }
        Show();
    }

    void Show()
    {
        // The same picture again must not start a new fade.
        if (rooms[current].Picture is not { } picture || picture == shown)
            return;
        (before, shown) = (shown, picture);
        since = Object.World!.Clock.RealNow;
        timer = 0;
        WriteCaption();
        Object.World.RequestDraw();
    }

    void WriteCaption()
    {
        Caption?.Shown = shown is not null && Object.Rect.Size.X >= LeastWidthForCaption;
        // They stand beside the caption.
        Dots?.Shown = shown is not null && Object.Rect.Size.X >= LeastWidthForDots;
        // Without Dots the count is null, the comparison is false and the loop does not run.
        for (var i = 0; i < Dots?.Children.Count; i++)
        {
            Dots.Children[i].Rect.Width = i == current ? 24 : 8;
            Dots.Children[i].Need<Image>().Colour = i == current ? Palette.Accent : Palette.Edge;
        }
        var room = rooms[current];
        if (NameText is not null)
            NameText.Content = Texts.Of(room.Name.Turkish, room.Name.English);
        if (LineText is not null)
            LineText.Content = Texts.Of(room.Line.Turkish, room.Line.English);
    }

    protected override void Draw(Painter painter, Vector2 size)
    {
        // Grows from 0 to 1 during the fade: 0.4 seconds after its start it is 0.5. Until it
        // reaches 1, each drawing asks for the next one.
        var share = (float)Math.Clamp((painter.Now - since) / Fade, 0, 1);
        if (share < 1)
            Object.World?.RequestDraw();
        painter.Rectangle(0, 0, size.X, size.Y, 0, Palette.Sunken);
        // The old picture lies beneath at full strength, so the background does not shine through
        // while the new one appears.
        if (before is not null && share < 1)
            painter.Picture(before, size.X, size.Y, 0, false, Colour.White);
        if (shown is not null)
            painter.Picture(shown, size.X, size.Y, 0, false, Colour.White.WithOpacity(Motion.Ease(share)));
    }
}
