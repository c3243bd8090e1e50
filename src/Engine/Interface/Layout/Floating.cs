using System.Numerics;

namespace Engine;

/// <summary>Draws something over a view that should stay readable, such as lengths.</summary>
public interface IMarks
{
    /// <summary>Adds where it stands, from the view's upper left corner.</summary>
    void AddMarks(List<Box> marks);
}

/// <summary>
/// Bars and tools that float over a view, none of them on another one. Those that hold on to an edge come first. The lower bar takes the
/// room between them, or a row of its own above them. What follows something in the view gets the nearest free place, the topmost child
/// first. What finds none breaks into lines where it can. Messages stand above the lower bar, and what follows gives way to them too.
/// </summary>
public sealed class Floating : Component, IArranges
{
    const float Gap = 8,
        Edge = 12,
        LeastLowerBar = 200,
        UsualHeight = 48,
        FarAway = 80;
    const float MessageGap = 12,
        LeastMessageHeight = 24,
        MessageReach = 280;

    sealed class Follower(SceneObject item)
    {
        public SceneObject Item => item;
        public List<Vector2> Wishes { get; } = [];
        public bool Seen { get; set; }
        public bool OverMarks { get; init; }

        /// <summary>How wide it was when its wishes were made.</summary>
        public float Width { get; set; }
    }

    readonly List<Follower> followers = [];
    readonly List<Box> taken = [],
        marks = [];
    readonly List<float> across = [],
        down = [];
    Vector2 messages;
    float room;
    Insets covered;

    /// <summary>It gives way to its neighbours.</summary>
    public SceneObject? LowerBar { get; init; }

    /// <summary>What the view's edges lose to rulers and panels.</summary>
    public Insets Covered
    {
        get => covered;
        set
        {
            if (covered == value)
                return;
            covered = value;
            if (HasObject)
                Object.Rect.Changed();
        }
    }

    /// <summary>A child follows something in the view.</summary>
    /// <param name="wishes">Where its upper left corner may lie, from the view's upper left corner. The first one that is free counts; else
    /// the free place nearest to the first.</param>
    public void Follow(SceneObject item, params ReadOnlySpan<Vector2> wishes) => Follow(item, wishes, overMarks: false);

    /// <summary>The same for what may cover what is drawn over the view, as a field that takes the place of a length.</summary>
    public void FollowOverMarks(SceneObject item, Vector2 wish) => Follow(item, [wish], overMarks: true);

    void Follow(SceneObject item, ReadOnlySpan<Vector2> wishes, bool overMarks)
    {
        var follower = followers.Find(other => other.Item == item);
        if (follower is null)
            followers.Add(follower = new Follower(item) { OverMarks = overMarks });
        var seen = item.Rect.Opacity > 0;
        if (
            follower.Seen == seen
            && follower.Width == item.Rect.Size.X
            && wishes.SequenceEqual(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(follower.Wishes))
        )
            return;
        (follower.Seen, follower.Width) = (seen, item.Rect.Size.X);
        follower.Wishes.Clear();
        follower.Wishes.AddRange(wishes);
        Object.Rect.ContentsMoved();
    }

    protected override void OnEnabled()
    {
        Object.World!.Interface.MessagesChanged += Object.Rect.ContentsMoved;
        (Object.World.Interface.MessagePlace, Object.World.Interface.MessageRoom) = (messages, room);
    }

    protected override void OnDisabled()
    {
        if (Object.World is not { } world)
            return;
        world.Interface.MessagesChanged -= Object.Rect.ContentsMoved;
        world.Interface.UseUsualMessagePlace();
    }

    void IArranges.Arrange(Vector2 size, bool mirrored)
    {
        taken.Clear();
        marks.Clear();
        var top = size.Y;
        // What stands aside of a usual message leaves it where it is.
        var middle = (size.X + covered.Left - covered.Right) / 2;
        for (var i = 0; i < Object.Children.Count; i++)
        {
            var child = Object.Children[i];
            if (child == LowerBar || IsFollower(child))
                continue;
            var rect = child.Rect;
            if (!child.Shown || rect.AnchorMin != rect.AnchorMax)
            {
                rect.PlaceByAnchors(size, mirrored);
                if (child.Shown && child.Get<IMarks>() is { } drawn)
                    AddMarks(drawn, size, mirrored);
                continue;
            }
            var wished = rect.ByAnchors(size);
            var place = NearestInLines(rect, wished, rect.Pivot with { Y = 1 - rect.Pivot.Y }, Box.Of(Vector2.Zero, size));
            rect.PlaceAt(place, size, mirrored);
            taken.Add(place);
            if (rect.AnchorMin.Y == 0 && place.Right > middle - MessageReach && place.Left < middle + MessageReach)
                top = Math.Min(top, place.Top);
        }
        if (LowerBar is { } bar)
        {
            var place = bar.Shown ? InLowerRow(bar.Rect, size) : bar.Rect.ByAnchors(size);
            bar.Rect.PlaceAt(place, size, mirrored);
            if (bar.Shown)
            {
                taken.Add(place);
                top = Math.Min(top, place.Top);
            }
        }
        TellMessages(size, size.Y - top, mirrored);
        for (var i = Object.Children.Count - 1; i >= 0; i--)
            if (followers.Find(other => other.Item == Object.Children[i]) is { } follower)
                Place(follower, size, mirrored);
    }

    bool IsFollower(SceneObject child)
    {
        foreach (var follower in followers)
            if (follower.Item == child)
                return true;
        return false;
    }

    void AddMarks(IMarks drawn, Vector2 size, bool mirrored)
    {
        var before = marks.Count;
        drawn.AddMarks(marks);
        // Places are found as in languages that are read from left to right.
        for (var i = before; mirrored && i < marks.Count; i++)
            marks[i] = marks[i] with { Left = size.X - marks[i].Right, Right = size.X - marks[i].Left };
    }

    /// <summary>Between its neighbours, unless it would become so high there that it covers less in a row above them.</summary>
    Box InLowerRow(LayoutRect bar, Vector2 size)
    {
        var (wanted, floor) = (bar.WantedWidth(), bar.ByAnchors(size).Bottom);
        var ceiling = floor;
        foreach (var other in taken)
            if (other.Bottom > floor - UsualHeight && other.Top < floor)
                ceiling = Math.Min(ceiling, other.Top - Gap);
        var (beside, above) = (Between(bar, wanted, floor, size), Between(bar, wanted, ceiling, size));
        return beside.Right - beside.Left >= Math.Min(wanted, LeastLowerBar) && beside.Top >= above.Top ? beside : above;
    }

    Box Between(LayoutRect bar, float wanted, float floor, Vector2 size)
    {
        var (height, place) = (UsualHeight, default(Box));
        // How high it is depends on its width, and who its neighbours are on its height.
        for (var tries = 0; tries < 2; tries++)
        {
            var (left, right) = (covered.Left + Edge, size.X - covered.Right - Edge);
            var middle = (left + right) / 2;
            foreach (var other in taken)
                if (other.Bottom <= floor - height - Gap || other.Top >= floor + Gap)
                    continue;
                else if (other.Left + other.Right < 2 * middle)
                    left = Math.Max(left, other.Right + Gap);
                else
                    right = Math.Min(right, other.Left - Gap);
            var width = Math.Max(0, Math.Min(wanted, right - left));
            height = bar.WantedHeight(width);
            place = Box.Of(
                new Vector2(Math.Clamp(middle - width / 2, left, Math.Max(left, right - width)), floor - height),
                new Vector2(width, height)
            );
        }
        return place;
    }

    void Place(Follower follower, Vector2 size, bool mirrored)
    {
        var rect = follower.Item.Rect;
        var own = new Vector2(rect.Width ?? rect.WantedWidth(), 0);
        own.Y = rect.Height ?? rect.WantedHeight(own.X);
        var bounds = new Box(covered.Left + Edge, covered.Top + Edge, size.X - covered.Right - Edge, size.Y - covered.Bottom - Edge);
        // Who has made the wishes knew how wide it was then.
        var known = rect.Width ?? follower.Width;
        Box Wish(int i)
        {
            var wish = follower.Wishes[i];
            return Box.Of(mirrored ? wish with { X = size.X - wish.X - known } : wish, own).Moved((known - own.X) / 2, 0);
        }
        Box? place = null;
        for (var i = 0; i < follower.Wishes.Count && place is null; i++)
            if (Wish(i) is var wish && wish.Within(bounds) == wish && IsFree(wish, !follower.OverMarks))
                place = wish;
        place ??= Nearest(Wish(0), bounds, !follower.OverMarks) ?? NearestInLines(rect, Wish(0), new Vector2(0.5f, 0), bounds);
        rect.PlaceAt(place.Value, size, mirrored);
        if (follower.Item.Shown && rect.Opacity > 0)
            taken.Add(place.Value);
    }

    /// <summary>The free place nearest to the wished one, in more lines where fewer have none or only one far away.</summary>
    /// <param name="fixedPoint">What of it stays where it is when its size changes, in shares of the size.</param>
    Box NearestInLines(LayoutRect rect, Box wish, Vector2 fixedPoint, Box bounds)
    {
        var whole = new Vector2(wish.Right - wish.Left, wish.Bottom - wish.Top);
        Box? nearest = null,
            covering = null;
        var least = float.MaxValue;
        for (Vector2? lines = whole; lines is { } own && least > FarAway; lines = WithMoreLines(rect, own))
        {
            var wished = Box.Of(new Vector2(wish.Left, wish.Top) + (whole - own) * fixedPoint, own);
            var inside = Inside(wished, bounds);
            if (Nearest(wished, bounds, withMarks: false) is not { } free)
            {
                if (inside.Within(bounds) == inside)
                    covering ??= inside;
                continue;
            }
            var far = Vector2.Distance(new(free.Left, free.Top), new(inside.Left, inside.Top));
            if (far < least)
                (nearest, least) = (free, far);
        }
        return nearest ?? covering ?? Inside(wish, bounds);
    }

    /// <summary>How large it is with another line, as narrow as that allows; nothing where it does not break into lines.</summary>
    static Vector2? WithMoreLines(LayoutRect rect, Vector2 own)
    {
        const float step = 2,
            least = 60;
        if (rect.Width is not null || rect.Height is not null)
            return null;
        Vector2? found = null;
        for (var width = own.X - step; width >= least; width -= step)
        {
            var height = rect.WantedHeight(width);
            if (height <= own.Y)
                continue;
            if (found is { Y: var lines } && height > lines)
                break;
            found = new Vector2(width, height);
        }
        return found;
    }

    static Box Inside(Box wish, Box bounds) =>
        wish.Moved(
            Math.Clamp(wish.Left, bounds.Left, Math.Max(bounds.Left, bounds.Right - wish.Right + wish.Left)) - wish.Left,
            Math.Clamp(wish.Top, bounds.Top, Math.Max(bounds.Top, bounds.Bottom - wish.Bottom + wish.Top)) - wish.Top
        );

    bool IsFree(Box place, bool withMarks) => IsFree(place, taken) && (!withMarks || IsFree(place, marks));

    static bool IsFree(Box place, List<Box> others)
    {
        const float rounding = 0.01f;
        foreach (var other in others)
            if (
                place.Left < other.Right + Gap - rounding
                && place.Right > other.Left - Gap + rounding
                && place.Top < other.Bottom + Gap - rounding
                && place.Bottom > other.Top - Gap + rounding
            )
                return false;
        return true;
    }

    /// <summary>The free place nearest to the wished one; nothing when there is none. It touches what is in the way.</summary>
    Box? Nearest(Box wish, Box bounds, bool withMarks)
    {
        var start = Inside(wish, bounds);
        if (start.Right > bounds.Right || start.Bottom > bounds.Bottom)
            return null;
        if (IsFree(start, withMarks))
            return start;
        across.Clear();
        down.Clear();
        across.AddRange([start.Left, bounds.Left, bounds.Right - (start.Right - start.Left)]);
        down.AddRange([start.Top, bounds.Top, bounds.Bottom - (start.Bottom - start.Top)]);
        AddEdges(taken);
        if (withMarks)
            AddEdges(marks);
        Box? best = null;
        var least = float.MaxValue;
        foreach (var x in across)
        foreach (var y in down)
        {
            var far = Vector2.DistanceSquared(new(x, y), new(wish.Left, wish.Top));
            var place = start.Moved(x - start.Left, y - start.Top);
            if (far >= least || Inside(place, bounds) != place || !IsFree(place, withMarks))
                continue;
            (best, least) = (place, far);
        }
        return best;

        void AddEdges(List<Box> others)
        {
            foreach (var other in others)
            {
                across.Add(other.Right + Gap);
                across.Add(other.Left - Gap - (start.Right - start.Left));
                down.Add(other.Bottom + Gap);
                down.Add(other.Top - Gap - (start.Bottom - start.Top));
            }
        }
    }

    void TellMessages(Vector2 size, float high, bool mirrored)
    {
        var ui = Object.World!.Interface;
        var (corner, _) = ui.PlaceOf(Object);
        var up = Math.Max(Math.Max(high, covered.Bottom) + MessageGap, LeastMessageHeight);
        var (left, right) = (covered.Left + Edge, size.X - covered.Right - Edge);
        var middle = (left + right) / 2;
        foreach (var other in taken)
            if (other.Bottom <= size.Y - up - UsualHeight || other.Top >= size.Y - up)
                continue;
            else if (other.Left + other.Right < 2 * middle)
                left = Math.Max(left, other.Right + Gap);
            else
                right = Math.Min(right, other.Left - Gap);
        // Where there is room enough they stay in the middle.
        if (Math.Min(middle - left, right - middle) < MessageReach)
            middle = (left + right) / 2;
        room = 2 * Math.Min(middle - left, right - middle);
        var aside = corner.X + (size.X - ui.Size.X) / 2 + (middle - size.X / 2) * (mirrored ? -1 : 1);
        messages = new Vector2(mirrored ? -aside : aside, ui.Size.Y - corner.Y - size.Y + up);
        if (!Object.ShownInTree)
            return;
        (ui.MessagePlace, ui.MessageRoom) = (messages, room);
        foreach (var toast in ui.Overlay.Children)
        {
            if (toast.Name != "Toast")
                continue;
            var width = Math.Min(toast.Rect.WantedWidth(), ui.MessageWidth);
            var own = new Vector2(width, toast.Rect.WantedHeight(width));
            taken.Add(
                Box.Of(
                    new Vector2(
                        ui.Size.X / 2 + messages.X - own.X / 2 - (mirrored ? ui.Size.X - corner.X - size.X : corner.X),
                        ui.Size.Y - messages.Y - own.Y - corner.Y
                    ),
                    own
                )
            );
        }
    }
}
