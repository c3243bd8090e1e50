using System.Drawing;
using Engine;

namespace Venmora.SignInKit;

/// <summary>The direction in which something moves.</summary>
public enum eSlideDirection
{
    Up,
    Down,
    Right,
    Left,
}

public enum eSlideState
{
    Closed,
    Opening,
    Opened,
    Closing,
}

/// <summary>
/// An area that slides in from one side and out to another, and fades with its distance from its place. Its owner draws it.
/// </summary>
public sealed class zevSlider
{
    public zevSlider() => InitStateMachine();

    /// <summary>Where the area stands when it is open, y downwards.</summary>
    public RectangleF targetPos { get; set; }
    public bool Fade { get; set; } = true;

    /// <summary>False: the area jumps.</summary>
    public bool Slide { get; set; } = true;
    public eSlideDirection slideInDirection { get; set; } = eSlideDirection.Right;
    public eSlideDirection slideOutDirection { get; set; } = eSlideDirection.Right;

    /// <summary>A second.</summary>
    public float slideSpeed { get; set; } = 300;
    public Action? OnActivating { get; set; }
    public Action? OnActivated { get; set; }
    public Action? OnDeactivated { get; set; }
    public Action? OnDeactivating { get; set; }

    /// <summary>Where the area is now.</summary>
    public RectangleF curPos { get; set; }
    public float alpha { get; set; }
    public zevStateMachine<eSlideState> slideState { get; set; } = null!;

    public RectangleF Pos => curPos;

    public void InitStateMachine()
    {
        if (slideState is not null)
            return;
        slideState = new zevStateMachine<eSlideState>();
        slideState.AddState(eSlideState.Closed);
        slideState.AddState(eSlideState.Opening, StateOpening);
        slideState.AddState(eSlideState.Opened);
        slideState.AddState(eSlideState.Closing, StateClosing);
        slideState.SetState(eSlideState.Closed);
        Deactivate(force: true);
    }

    public void Init()
    {
        InitStateMachine();
        curPos = Away(slideInDirection, -1);
    }

    /// <summary>The owner calls it in every frame.</summary>
    public void Update() => slideState.PerformAction();

    public void Activate(bool force)
    {
        if (!force && slideState.CurrentState is not (eSlideState.Closed or eSlideState.Closing))
            return;
        slideState.SetState(eSlideState.Opening);
        if (!force)
            OnActivating?.Invoke();
        if (force || !Slide)
            curPos = targetPos;
    }

    public void Deactivate(bool force)
    {
        if (!force && slideState.CurrentState is not (eSlideState.Opened or eSlideState.Opening))
            return;
        slideState.SetState(eSlideState.Closing);
        if (!force)
            OnDeactivating?.Invoke();
        if (force || !Slide)
            curPos = Away(slideOutDirection, 1);
    }

    /// <summary>Takes the state without moving and without telling anybody.</summary>
    public void ForceState(eSlideState state)
    {
        slideState.SetState(state);
        if (slideState.CompareState(eSlideState.Opened))
            curPos = targetPos;
        else if (slideState.CompareState(eSlideState.Closed))
            Init();
    }

    public void StateOpening()
    {
        Move(slideInDirection);
        // It does not pass its place.
        var left = Left(slideInDirection);
        if (left <= 0)
            curPos = targetPos;
        DetermineAlpha();
        if (left > 0 && !(Fade && alpha == 1))
            return;
        (curPos, alpha) = (targetPos, 1);
        slideState.SetState(eSlideState.Opened);
        OnActivated?.Invoke();
    }

    public void StateClosing()
    {
        Move(slideOutDirection);
        DetermineAlpha();
        if (-Left(slideOutDirection) < Length(slideOutDirection) && !(Fade && alpha == 0))
            return;
        Init();
        alpha = 0;
        slideState.SetState(eSlideState.Closed);
        OnDeactivated?.Invoke();
    }

    /// <summary>Wholly visible in its place, and no more from half its size away.</summary>
    public void DetermineAlpha()
    {
        var direction = slideState.CompareState(eSlideState.Opening) ? slideInDirection : slideOutDirection;
        alpha = Fade ? Math.Clamp(1 - 2 * Math.Abs(Left(direction)) / Length(direction), 0, 1) : 1;
    }

    /// <summary>Gives what is drawn in the area its opacity, or takes it back.</summary>
    public void FadeGUI(LayoutRect drawn, bool fade) => drawn.Opacity = fade ? alpha : 1;

    void Move(eSlideDirection direction) => curPos = Moved(curPos, direction, slideSpeed * (float)World.Current.Clock.Delta);

    /// <summary>The target's place, so many times its size along a direction.</summary>
    RectangleF Away(eSlideDirection direction, int times) => Moved(targetPos, direction, times * Length(direction));

    static RectangleF Moved(RectangleF area, eSlideDirection direction, float way)
    {
        switch (direction)
        {
            case eSlideDirection.Up:
                area.Y -= way;
                break;
            case eSlideDirection.Down:
                area.Y += way;
                break;
            case eSlideDirection.Right:
                area.X += way;
                break;
            case eSlideDirection.Left:
                area.X -= way;
                break;
        }
        return area;
    }

    /// <summary>How far it still is to the target along a direction; negative behind it.</summary>
    float Left(eSlideDirection direction) =>
        direction switch
        {
            eSlideDirection.Up => curPos.Y - targetPos.Y,
            eSlideDirection.Down => targetPos.Y - curPos.Y,
            eSlideDirection.Right => targetPos.X - curPos.X,
            _ => curPos.X - targetPos.X,
        };

    float Length(eSlideDirection direction) => direction is eSlideDirection.Up or eSlideDirection.Down ? targetPos.Height : targetPos.Width;
}
