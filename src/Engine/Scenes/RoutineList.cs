/*
 * Resumes the waiting routines of one moment in the order they were added, and drops finished ones
 * of every moment in the same pass.
 */
namespace Engine;

sealed class RoutineList
{
    readonly List<Routine> waiting = [];
    readonly List<Routine> arrived = [];

    public void Add(Routine routine) => arrived.Add(routine);

    public void Resume(RoutineMoment moment, Clock clock)
    {
        // Routines that start now wait for the next such moment.
        waiting.AddRange(arrived);
        arrived.Clear();
        var count = waiting.Count;
        var kept = 0;
        for (var i = 0; i < count; i++)
        {
            var routine = waiting[i];
            if (routine.Moment == moment)
                routine.Resume(clock);
            // Survivors close up in order: if only the second of three is done, the third moves to
            // index 1.
            if (!routine.Done)
                waiting[kept++] = routine;
        }
        waiting.RemoveRange(kept, count - kept);
    }
}
