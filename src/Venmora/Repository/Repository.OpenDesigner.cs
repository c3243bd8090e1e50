using System.Collections;
using Venmora.RoomPlan;

namespace Venmora;

public sealed partial class Repository
{
    /// <summary>The designer that is open, once it has introduced itself.</summary>
    public IOpenDesigner? Designer { get; set; }

    /// <summary>Its floor plan, and its room.</summary>
    public AppBuilder? AppBuilder => Designer?.Plan;

    /// <summary>Puts up the chosen design in the open designer.</summary>
    public IEnumerator LoadProject()
    {
        if (Designer is not { } designer)
            yield break;
        IsLoadProject = isPro = true;
        try
        {
            yield return designer.LoadProject();
        }
        finally
        {
            IsLoadProject = false;
        }
    }
}
