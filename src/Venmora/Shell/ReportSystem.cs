using System.Collections;
using Engine;
using Venmora.Backend.Catalogue;

namespace Venmora.Shell;

/// <summary>Reports to the catalogue backend who signed in and which products were looked at.</summary>
public sealed class ReportSystem : Component
{
    static ReportSystem? current;

    readonly ReportQueue<LogAccountActivity> activities = new("LogAccountActivity", LoginConfiguration.LOG_ACCOUNT_ACTIVITY);
    readonly ReportQueue<LogProductDisplay> displays = new("LogProductDisplay", LoginConfiguration.LOG_PRODUCT_DISPLAY);

    public static ReportSystem? instance => current.OrNone();

    /// <summary>Seconds between two reports.</summary>
    public float timeToReport { get; set; } = 1;

    /// <summary>What still has to be reported; whoever has something to tell adds it.</summary>
    public List<LogAccountActivity> logAccountActivityList => activities.Records;
    public List<LogProductDisplay> logProductDisplayList => displays.Records;

    protected override void OnCreated()
    {
        if (Object.World!.KeepOnly(this, ref current))
            Run(Report());
    }

    IEnumerator Report()
    {
        while (true)
        {
            activities.Recall();
            displays.Recall();
            if (activities.Records.Count > 0)
                yield return activities.Upload();
            if (displays.Records.Count > 0)
                yield return displays.Upload();
            yield return Wait.Seconds(timeToReport);
        }
    }
}
