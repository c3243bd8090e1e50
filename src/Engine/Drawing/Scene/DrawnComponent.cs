namespace Engine;

/// <summary>A component that has to do with the 3D picture: while it is enabled and shown, the drawer knows it.</summary>
public abstract class DrawnComponent : Component
{
    SceneContents? contents;

    internal int Slot;

    /// <summary>Counts changes that can be seen, besides those of the object's place.</summary>
    internal int Version { get; private set; }

    /// <summary>The picture that is drawn just now is without it.</summary>
    internal bool IsLeftOut;

    protected void Changed()
    {
        Version++;
        if (HasObject)
            Object.World?.RequestDraw();
    }

    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Changed();
    }

    protected sealed override void OnEnabled()
    {
        contents = Object.World!.Contents;
        contents.Add(this);
    }

    protected sealed override void OnDisabled()
    {
        contents?.Remove(this);
        contents = null;
    }

    protected internal override void OnCopied() => contents = null;
}
