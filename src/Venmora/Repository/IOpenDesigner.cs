using System.Collections;
using Venmora.RoomPlan;

namespace Venmora;

/// <summary>The open designer, as the session knows it.</summary>
public interface IOpenDesigner
{
    AppBuilder Plan { get; }

    /// <summary>Puts up the chosen design.</summary>
    IEnumerator LoadProject();

    /// <summary>The room is made from sizes, so nobody needs the panel beside the plan.</summary>
    void HideRoomCreation();
}
