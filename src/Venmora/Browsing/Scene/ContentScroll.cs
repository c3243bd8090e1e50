/*
 * Builds and drives a carousel: Make lays the items in a row inside a scroll view and adds the
 * marks, and OnEnabled starts an endless routine that goes one page on after each pause. A page is
 * as many items as fit across the view, worked out from the layout whenever it is asked for. Timed
 * steps and marks both set the page through GoTo, and Scroll then replaces the running move. A
 * swipe works the other way round: Update reads the page back from the scroll offset.
 */
using System.Collections;
using Engine;

namespace Venmora.Browsing;

/// <summary>Pictures side by side that go on by themselves, forth and back. A swipe or a mark leads to any of them.</summary>
public sealed class ContentScroll : Component, IUpdate
{
    /// <summary>
    /// Pause runs from the end of one timed move to the start of the next; Rest is how long the
    /// view may stand off its page before Update pulls it there.
    /// </summary>
    const double Pause = 3,
        Rest = 0.2;

    /// <summary>
    /// The latest move, kept so that Scroll can stop it before starting another and Update can
    /// leave the offset alone while it runs.
    /// </summary>
    Routine? move;
    double restsSince;

    public required ScrollView scrollRect { get; init; }

    /// <summary>A mark for each page.</summary>
    public IReadOnlyList<SceneObject> tabList { get; private set; } = [];
    public float scrollDuration { get; init; } = Motion.Camera;

    /// <summary>The page at which the view stands, or to which it goes.</summary>
    public int page { get; private set; }

    /// <summary>The next move leads to higher pages.</summary>
    public bool slideRight { get; private set; } = true;

    public static SceneObject Make(IReadOnlyList<SceneObject> items)
    {
        var view = new ScrollView { Horizontal = true, HasBar = false };
        var content = new SceneObject("Content", new Row { Align = Align.Stretch }).With([.. items]);
        var scroll = new SceneObject("View", view) { Children = { content } }.Filling();
        foreach (var item in items)
            item.Add(new StretchWide(scroll.Rect));
        var carousel = new ContentScroll { scrollRect = view };
        var marks = new SceneObject("Tabs", new Row { Spacing = 4 }).Hidden();
        marks.Rect.Pin(0.5f, 0, 0, 12);
        // There is a mark for each item, because the number of pages depends on the laid-out
        // width; ShowPage hides those beyond the last page.
        carousel.tabList = [.. items.Select((_, number) => Mark(() => carousel.GoTo(number)))];
        marks.With([.. carousel.tabList]).Shown = items.Count > 1;
        return new SceneObject(
            "Carousel",
            carousel,
            new Image
            {
                Colour = Palette.Sunken,
                Radius = 18,
                Clips = true,
            }
        )
        {
            Children = { scroll, marks },
        };
    }

    static SceneObject Mark(Action clicked)
    {
        var button = new Button { Kind = ButtonKind.Bare, Radius = 6 };
        button.Clicked += clicked;
        return new SceneObject("Tab", button, new Row { Justify = Align.Centre })
        {
            Rect = { Width = 20, Height = 20 },
            Children = { new SceneObject("Dot", new Image { Radius = 5, Elevation = 1 }) { Rect = { Width = 10, Height = 10 } } },
        };
    }

    /// <summary>From the beginning of one item to that of the next.</summary>
    float Step => scrollRect.Content is { Children.Count: > 0 } content ? content.Children[0].Rect.Size.X + content.Need<Row>().Spacing : 0;

    /// <summary>
    /// A view 320 wide with a step of 110 gives 2.9, so 3 items at once; 7 items then make (7 + 3 -
    /// 1) / 3 = 3 pages.
    /// </summary>
    int AtOnce => Step <= 0 ? 1 : Math.Max(1, (int)MathF.Round(scrollRect.Object.Rect.Size.X / Step));
    int Pages => Math.Max(1, ((scrollRect.Content?.Children.Count ?? 0) + AtOnce - 1) / AtOnce);

    /// <summary>
    /// The last page may be cut short: with those numbers page 2 would begin at 660, but if the
    /// view can scroll no farther than 440 it stands there.
    /// </summary>
    float PlaceOf(int number) => Math.Clamp(number * AtOnce * Step, 0, scrollRect.Farthest);

    int Nearest => Step <= 0 ? 0 : Enumerable.Range(0, Pages).MinBy(number => Math.Abs(PlaceOf(number) - scrollRect.Offset));

    protected override void OnEnabled()
    {
        // The reset comes first, since it sets the page without touching the marks, which ShowPage
        // then colours.
        ResetContent();
        ShowPage();
        Run(AutoPlay_Coroutine());
    }

    /// <summary>Back to the first page, without a move.</summary>
    public void ResetContent() => (page, slideRight, scrollRect.Offset) = (0, true, 0);

    void GoTo(int number)
    {
        page = Math.Clamp(number, 0, Pages - 1);
        Scroll();
    }

    /// <summary>Moves to the page.</summary>
    public void Scroll()
    {
        ShowPage();
        move?.Stop();
        move = Run(ScrollCoroutine(scrollRect.Offset, PlaceOf(page), scrollDuration));
    }

    public IEnumerator AutoPlay_Coroutine()
    {
        while (true)
        {
            yield return Wait.Seconds(Pause);
            yield return AutoScroll();
        }
    }

    /// <summary>Goes one page on, and at the last one turns round.</summary>
    public IEnumerator AutoScroll()
    {
        if (page >= Pages - 1)
            slideRight = false;
        // This check must come second: with a single page both hold, and GoTo then clamps page 1
        // back to 0.
        if (page <= 0)
            slideRight = true;
        GoTo(page + (slideRight ? 1 : -1));
        // The field is read again each frame, so if a mark starts another move meanwhile, the
        // pause waits for that one too.
        while (move is { Done: false })
            yield return null;
    }

    public IEnumerator ScrollCoroutine(float start, float end, float duration)
    {
        // With no duration the loop is skipped and the view jumps straight to the end.
        if (Motion.Reduced)
            duration = 0;
        for (var gone = 0f; gone < duration; gone += Object.World!.Clock.RealDelta)
        {
            scrollRect.Offset = start + (end - start) * Motion.Ease(gone / duration);
            yield return null;
        }
        // Eased steps need not land on the end exactly, and Update compares the offset with the
        // page's place for equality.
        scrollRect.Offset = end;
    }

    /// <summary>Where a swipe ends between two pages, the nearer one is taken.</summary>
    void IUpdate.Update()
    {
        var now = Object.World!.Clock.RealNow;
        // Moving, or standing at its place, keeps the rest time at zero. Otherwise a new nearest
        // page is taken and the time starts again, and only when that page stays the nearest for
        // longer than Rest does Scroll bring it into line.
        if (move is { Done: false } || scrollRect.Offset == PlaceOf(page))
            restsSince = now;
        else if (Nearest != page)
        {
            (page, restsSince) = (Nearest, now);
            ShowPage();
        }
        else if (now - restsSince > Rest)
            Scroll();
    }

    void ShowPage()
    {
        for (var i = 0; i < tabList.Count; i++)
        {
            tabList[i].Shown = i < Pages;
            tabList[i].Child("Dot")!.Need<Image>().Colour = i == page ? Palette.Accent : Palette.Surface;
        }
    }
}
