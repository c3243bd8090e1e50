namespace Engine;

/// <summary>A component that works every frame.</summary>
public interface IUpdate
{
    void Update();
}

/// <summary>A component that works every frame after all updates and routines.</summary>
public interface ILateUpdate
{
    void LateUpdate();
}

/// <summary>A component that works at every physics step, 60 times a second.</summary>
public interface IPhysicsStep
{
    void PhysicsStep();
}
