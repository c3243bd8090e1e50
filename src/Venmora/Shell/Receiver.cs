using Engine;

namespace Venmora.Shell;

/// <summary>Takes presses that another object catches for it.</summary>
public abstract class Receiver : Component
{
    public virtual void Up(PointerEvent happened) { }
    public virtual void Down(PointerEvent happened) { }
}
