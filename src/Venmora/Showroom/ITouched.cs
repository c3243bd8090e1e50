namespace Venmora.Showroom;

/// <summary>A component of the room that answers when its object, or a part of it, is touched.</summary>
public interface ITouched
{
    void OnTouch();
}
