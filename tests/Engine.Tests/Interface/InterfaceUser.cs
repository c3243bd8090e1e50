/*
 * Gives interface tests a world with a window and the hands of a user: pointer, wheel, text and
 * keys. Show puts content on a canvas, and the input helpers go through Send, which queues events
 * and runs frames until none is waiting. When a helper returns, its input has been dealt with and
 * places are up to date.
 */
using System.Numerics;

namespace Engine.Tests.Interface;

/// <summary>A window of 1000 × 700 and somebody who uses it. Places are given as they are seen: from the upper left corner.</summary>
public abstract class InterfaceUser : IDisposable
{
    protected readonly World world = new() { WindowSize = new Vector2(1000, 700) };
    protected readonly List<string> errors = [];

    protected InterfaceUser()
    {
        Log.Quiet = true;
        // Log.Written outlives the test, so Dispose has to take this handler off again, or it
        // would keep the instance alive and go on collecting.
        Log.Written += Note;
    }

    void Note(string message, Exception? error) => errors.Add(message);

    public virtual void Dispose()
    {
        Log.Written -= Note;
        GC.SuppressFinalize(this);
    }

    protected Engine.Interface Ui => world.Interface;

    protected SceneObject Show(SceneObject content)
    {
        world.Add(new SceneObject("Screen", new Canvas()) { Children = { content } });
        Frame();
        return content;
    }

    protected void Frame(int count = 1)
    {
        for (var i = 0; i < count; i++)
        {
            // The world runs first and the interface is arranged after it, so PlaceOf and the next
            // event meet the places that this frame led to.
            world.Frame(1 / 60.0);
            Ui.Arrange();
        }
    }

    protected void Send(params InputEvent[] events)
    {
        foreach (var item in events)
            world.Input.Add(item);
        // Input may be spread over several frames, so one frame is not enough for a batch. At
        // least one runs, even without events.
        do Frame();
        while (world.Input.Waiting);
    }

    /// <summary>
    /// Input counts y from the bottom, so a click at y = 600 is sent as 100.
    /// </summary>
    static Vector2 At(float x, float y) => new(x, 700 - y);

    protected void MoveTo(float x, float y) => Send(new InputEvent(InputKind.Move) { Position = At(x, y) });

    protected void Press(float x, float y) => Send(new InputEvent(InputKind.Press) { Position = At(x, y) });

    protected void Release(float x, float y) => Send(new InputEvent(InputKind.Release) { Position = At(x, y) });

    protected void Click(float x, float y)
    {
        Press(x, y);
        Release(x, y);
    }

    protected void Click(SceneObject item)
    {
        var (corner, size) = Ui.PlaceOf(item);
        Click(corner.X + size.X / 2, corner.Y + size.Y / 2);
    }

    protected void Wheel(float notches) => Send(new InputEvent(InputKind.Wheel) { Wheel = new Vector2(0, notches) });

    protected void Type(string text) => Send(new InputEvent(InputKind.Text) { Text = text });

    /// <summary>
    /// Keys go down in order and come up in reverse, so earlier ones are still held when later ones
    /// are pressed: LeftShift, Tab works as a chord.
    /// </summary>
    protected void Keys(params Key[] keys)
    {
        foreach (var key in keys)
            Send(new InputEvent(InputKind.KeyDown) { Key = key });
        foreach (var key in keys.Reverse())
            Send(new InputEvent(InputKind.KeyUp) { Key = key });
    }
}
