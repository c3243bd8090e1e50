using Engine;

namespace Venmora.Workspace;

/// <summary>Closes a panel that tells how something went. What was saved is told until the user closes it.</summary>
public sealed class ResponseFeedBackScript : Component, IUpdate
{
    const float Time = 3;

    float timeLeft = Time;

    public required SceneObject ResponseFeedBack { get; init; }

    public void CloseMe() => ResponseFeedBack.Shown = false;

    void IUpdate.Update()
    {
        if (ResponseFeedBack.Name is "SavedSuccesFullyPanel" or "SavedSuccessFullyPanel") return;
        timeLeft -= Object.World!.Clock.Delta;
        if (!ResponseFeedBack.ShownInTree || timeLeft >= 0) return;
        CloseMe();
        timeLeft = Time;
    }
}
