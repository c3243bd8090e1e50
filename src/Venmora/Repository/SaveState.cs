namespace Venmora;

/// <summary>Where the last state of the open design lies.</summary>
public enum SavePlace
{
    /// <summary>Nobody has saved it yet, or it could not be kept anywhere.</summary>
    Nowhere,

    /// <summary>On this device alone.</summary>
    Device,

    /// <summary>On the backend, and on this device where that was possible.</summary>
    Backend
}

/// <param name="Busy">A save is under way.</param>
/// <param name="At">When the design was saved last.</param>
public readonly record struct SaveState(SavePlace Place, DateTime At = default, bool Busy = false);
