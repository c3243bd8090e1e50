/*
 * Sorts a screen into one of a few known shapes by comparing its ratio, in hundredths of longer to
 * shorter side, with the table.
 */
namespace Venmora.Browsing;

public static partial class ProductManagement
{
    /// <summary>Shapes of screens, the longer side first.</summary>
    public enum AspectRatio
    {
        m_18_5__9,
        m_18__9,
        m_19__10,
        m_16__9,
        m_5__3,
        m_16__10,
        m_3__2,
        m_4__3,
        m_18_7__9,
        m_19__9,
        m_19_5__9,
        NotAvailable,
    }

    // In hundredths. The longest phones count as 18:9.
    static readonly (int Ratio, AspectRatio Shape)[] shapes =
    [
        (217, AspectRatio.m_18__9),
        (205, AspectRatio.m_18_5__9),
        (200, AspectRatio.m_18__9),
        (190, AspectRatio.m_19__10),
        (177, AspectRatio.m_16__9),
        (166, AspectRatio.m_5__3),
        (160, AspectRatio.m_16__10),
        (150, AspectRatio.m_3__2),
        (133, AspectRatio.m_4__3),
    ];

    /// <summary>The shapes that a screen can have here.</summary>
    public static IEnumerable<AspectRatio> ScreenShapes => shapes.Select(shape => shape.Shape).Distinct();

    /// <summary>
    /// Which side is longer doesn't matter, and a side of zero counts as 1. The fraction is cut
    /// off, as in the table: 1920 by 1080 gives 177, which is 16:9.
    /// </summary>
    public static AspectRatio GetAspectRatio(int width, int height) =>
        GetNearestAspectRatio((int)(100f * Math.Max(width, height) / Math.Max(1, Math.Min(width, height))));

    /// <summary>
    /// Between two equally near entries the earlier, longer one wins: 155 lies 5 from both 160 and
    /// 150 and becomes 16:10.
    /// </summary>
    public static AspectRatio GetNearestAspectRatio(int ratio) => shapes.MinBy(shape => Math.Abs(shape.Ratio - ratio)).Shape;
}
