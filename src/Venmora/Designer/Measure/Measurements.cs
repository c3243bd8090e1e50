namespace Venmora.Designer.Measure;

/// <summary>All that measures at present. Whoever draws the lengths looks here whether they may be others.</summary>
sealed class Measurements
{
    readonly List<MeasureLine_WorldCanvas> all = [];
    int changes;

    public void Add(MeasureLine_WorldCanvas lines)
    {
        all.Add(lines);
        changes++;
    }

    public void Remove(MeasureLine_WorldCanvas lines)
    {
        all.Remove(lines);
        changes++;
    }

    public void TellChanged() => changes++;

    /// <summary>Another number when something has come, gone or moved.</summary>
    public int Version
    {
        get
        {
            var version = changes;
            foreach (var lines in all)
            {
                version = version * 31 + lines.Object.PoseVersion;
                foreach (var target in lines.targetObjects)
                    version = version * 31 + target.PoseVersion;
            }
            return version;
        }
    }

    public void Measure(List<Dimension> into)
    {
        foreach (var lines in all)
            lines.Measure(into);
    }
}
