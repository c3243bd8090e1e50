using System.Drawing;
using Engine;

namespace Venmora.SignInKit;

/// <summary>
/// The ring that turns while the site is asked. It is there as long as somebody draws it in each frame, and locks what it covers.
/// </summary>
public sealed class PleaseWait : Component, ILateUpdate
{
    static PleaseWait? _instance;

    readonly Loading ring = new() { Radius = 16 };
    bool asked;

    public static PleaseWait Instance =>
        _instance.OrNone()
        ?? (
            _instance = World.Current.All<PleaseWait>().FirstOrDefault()
                ?? World.Current.Add(new SceneObject("PleaseWait", new Canvas { Layer = 910 }, new PleaseWait())).Need<PleaseWait>()
        );

    /// <summary>What the ring covers, from the window's upper left corner; empty: all of it.</summary>
    public static RectangleF Pos { get; set; }

    public static void Draw()
    {
        var (wait, ui) = (Instance, World.Current.Interface);
        wait.asked = true;
        if (Pos.IsEmpty)
            wait.ring.Object.Rect.Fill();
        else
            ui.PutAt(wait.ring.Object, new(Pos.X, Pos.Y), Pos.Width, Pos.Height);
    }

    protected override void OnCreated()
    {
        if (Object.World!.KeepOnly(this, ref _instance))
            Object.Children.Add(new SceneObject("Ring", ring));
    }

    void ILateUpdate.LateUpdate()
    {
        ring.Busy = asked;
        asked = false;
    }
}
