/*
 * Undo goes through the steps from last to first and Redo from first to last, since a later step
 * may build on an earlier one. The first refusal ends the run, and the group then returns false.
 */
using System.Numerics;

namespace Venmora.Designer;

/// <summary>Steps that the user did at once. When one of them cannot be done, none is.</summary>
sealed class CommandGroup(IReadOnlyList<Command> steps) : Command
{
    public bool Undo() => AllOrNone(steps.Reverse(), step => step.Undo(), step => step.Redo());

    public bool Redo() => AllOrNone(steps, step => step.Redo(), step => step.Undo());

    static bool AllOrNone(IEnumerable<Command> steps, Func<Command, bool> act, Func<Command, bool> takeBack)
    {
        var done = new Stack<Command>();
        foreach (var step in steps)
        {
            if (act(step))
            {
                done.Push(step);
                continue;
            }
            // The stack yields the latest first: when C refuses after A and B, B is taken back
            // before A.
            foreach (var earlier in done)
                takeBack(earlier);
            return false;
        }
        return true;
    }

    public void RoomMoved(Vector3 by)
    {
        foreach (var step in steps)
            step.RoomMoved(by);
    }
}
