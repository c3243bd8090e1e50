using System.Numerics;

namespace Engine;

/// <summary>A component whose content asks for a size.</summary>
public interface IMeasured
{
    float WantedWidth();
    float WantedHeight(float width);
}

/// <summary>A component that places its object's children.</summary>
public interface IArranges
{
    void Arrange(Vector2 size, bool mirrored);
}
