/*
 * Builds the hidden object tree for waiting and for failure: a column with a ring, a message and a
 * patience block, and a card with a header, a message and a close button. Make hands these parts
 * to a LoadingAndError, puts that component on the root object and gives it back through made.
 * Root, both panels and the patience block start hidden, so nothing is seen until something shows
 * them. Patience can also be used alone, with any action behind its button.
 */
using Engine;

namespace Venmora.Shell;

/// <summary>Makes the overlay that <see cref="LoadingAndError"/> drives.</summary>
static class LoadingOverlay
{
    public static SceneObject Make(out LoadingAndError made)
    {
        // The buttons need an action before the component exists, so Close reads this captured
        // variable only when it is called. It is set further down, before Make returns; a call
        // before that would meet null.
        LoadingAndError? overlay = null;
        void Close() => overlay!.Close();

        var patience = Patience(Close);
        var loading = new SceneObject("Loading", new Column { Align = Align.Centre, Spacing = 16 })
        {
            Rect = { Width = 360 },
            Children =
            {
                new SceneObject("Ring", new Spinner()),
                Ui.Label("LoadingMessage", "", align: TextAlign.Centre, lines: 0).Keep(out Text waiting),
                patience,
            },
        }.Hidden();
        var error = new SceneObject(
            "Error",
            new Image
            {
                Colour = Palette.Surface,
                Radius = 16,
                Elevation = 3,
                Catches = true,
            },
            new Column { Padding = 24, Spacing = 8 }
        )
        {
            Rect = { Width = 420 },
            Children =
            {
                Ui.Row(
                    "Head",
                    10,
                    Ui.Icon("warning", 20, Palette.Danger),
                    Ui.Label("ErrorHeader", "", TextStyle.Title with { Size = 18, Line = 26 }).Keep(out Text header)
                ),
                Ui.Label("Message", "", colour: Palette.Ink2, lines: 0).Keep(out Text message),
                Ui.Gap(8),
                new SceneObject("Buttons", new Row { Justify = Align.End })
                {
                    Children = { Ui.Button("Close", "", ButtonKind.Primary, clicked: Close).Says("Tamam", "OK") },
                },
            },
        }.Hidden();
        foreach (var panel in new[] { loading, error })
            panel.Rect.Pin(0.5f, 0.5f);
        // Must come after both trees, because the Keep calls in them fill waiting, message and
        // header. The same assignment gives Close its target.
        made = overlay = new LoadingAndError
        {
            Loading = loading,
            Error = error,
            LoadingText = waiting,
            ErrorText = message,
            ErrorHeader = header,
            Patience = patience,
        };
        // Escape, the card's button and the patience button all end in the same Close.
        return new SceneObject("LoadingAndError", overlay, new Image { Catches = true }, new ClosesOnEscape { Close = Close })
        {
            Children = { loading, error },
        }.Hidden();
    }

    /// <summary>For waits that have become long.</summary>
    public static SceneObject Patience(Action giveUp) =>
        new SceneObject("Patience", new Column { Align = Align.Centre, Spacing = 12 })
        {
            Children =
            {
                Ui.Label("Line", "", colour: Palette.Ink2, align: TextAlign.Centre, lines: 0)
                    .Says("Sunucu geç yanıt veriyor.", "The server is slow to answer."),
                Ui.Button("GiveUp", "", clicked: giveUp).Says("Vazgeç", "Cancel"),
            },
        }.Hidden();
}
