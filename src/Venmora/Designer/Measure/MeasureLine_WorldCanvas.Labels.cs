using System.Globalization;
using System.Numerics;
using Engine;
using Venmora.Catalog;
using Venmora.RoomPlan;
using Venmora.Shell;

namespace Venmora.Designer.Measure;

public enum MetricOrImperial
{
    Inches,
    Foot,
    Meter,
}

// What stands on the lines, and where.
public sealed partial class MeasureLine_WorldCanvas
{
    const float FootInMetre = 3.28084f;

    /// <summary>World units per metre on the configurator's stage.</summary>
    const float StageMetre = 7;

    static readonly CultureInfo turkish = CultureInfo.GetCultureInfo("tr-TR");

    /// <summary>The unit of all lengths: the one that was set last.</summary>
    public static MetricOrImperial StaticMetricOrImperial { get; private set; } = MetricOrImperial.Meter;

    public MetricOrImperial metricOrImperial
    {
        get;
        set
        {
            if (field == value)
                return;
            StaticMetricOrImperial = field = value;
            TellChanged();
        }
    } = MetricOrImperial.Meter;

    /// <summary>Digits behind the decimal mark.</summary>
    public int decimalPlaces
    {
        get;
        set => field = Math.Clamp(value, 0, 8);
    } = 2;

    /// <summary>
    /// World units between the places on a long line at which its text may lie; the one nearest to the camera is taken. 0: always its
    /// middle.
    /// </summary>
    public float splitDistanceForText { get; set; }

    /// <param name="number">World units.</param>
    public static string NumberToPlaceString(float number, int decimalPlaces)
    {
        var metres = number / (CatalogHandler.instance is { objectConfigurationActive: true } ? StageMetre : RoomSpace.Metre);
        var (value, unit) = StaticMetricOrImperial switch
        {
            MetricOrImperial.Foot => (metres * FootInMetre, "ft"),
            MetricOrImperial.Inches => (metres * FootInMetre * 12, "in"),
            _ => (metres, "m"),
        };
        return $"{value.ToString("F" + Math.Clamp(decimalPlaces, 0, 8), Texts.InTurkish ? turkish : CultureInfo.CurrentCulture)} {unit}";
    }

    Dimension Between(Vector3 from, Vector3 to) =>
        new(
            from,
            to,
            NumberToPlaceString(Vector3.Distance(from, to), decimalPlaces),
            false,
            splitDistanceForText > 0 && Camera.Main is { } camera
                ? NearCamPosition(from, to, camera.Object.Position, splitDistanceForText)
                : null
        );

    /// <summary>Whether the camera could see a text there.</summary>
    public static bool InFrontOfCamera(Vector3 pos) =>
        Camera.Main is { } camera && Vector3.Dot(camera.Object.Forward, pos - camera.Object.Position) > 0;

    /// <summary>The point of a line nearest to the camera, out of those that lie so far apart around its middle.</summary>
    public static Vector3 NearCamPosition(Vector3 from, Vector3 to, Vector3 camera, float intervalDistance)
    {
        var (middle, length) = ((from + to) / 2, Vector3.Distance(from, to));
        if (intervalDistance <= 0 || MathF.Round(length / intervalDistance) is not (> 2 and var parts))
            return middle;
        var (step, half) = ((to - from) / length * intervalDistance, ((int)parts - 1) / 2);
        return Enumerable
            .Range(0, 2 * half + 1)
            .Select(i => middle + step * (half - i))
            .MinBy(point => Vector3.DistanceSquared(point, camera));
    }
}
