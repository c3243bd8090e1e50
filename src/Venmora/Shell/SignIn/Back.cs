using Engine;

namespace Venmora.Shell;

/// <summary>The way back from a form that stands in another one's place.</summary>
static class Back
{
    public static SceneObject Make(Action clicked)
    {
        var back = Link.Make("Back", "Girişe dön", "Back to sign-in", clicked);
        back.Children.Add(Ui.Icon("back", 18, Palette.Accent));
        back.Children[^1].Index = 0;
        back.Need<Row>().Spacing = 6;
        return Ui.Row("BackRow", 0, back);
    }
}
