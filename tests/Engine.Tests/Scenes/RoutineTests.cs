/*
 * Checks how routines start, wait, stop, fail and hand over results. Each test gives work to a
 * probe through Run, as an IEnumerator or as async Steps, and then moves time on with Frame. Run
 * already takes the first step, so the expected counts are one higher than the frames alone would
 * give. xUnit builds the class anew for each test, so world and probe are not shared between
 * tests.
 */
using System.Collections;

namespace Engine.Tests.Scenes;

public class RoutineTests
{
    readonly World world = new();
    readonly Probe probe = new("p");

    public RoutineTests() => world.Add(new SceneObject("A", probe));

    void Frame() => world.Frame(World.StepLength);

    [Fact]
    public void A_routine_takes_its_first_step_at_once_and_ends_when_its_object_is_hidden()
    {
        var steps = 0;
        // Has no end of its own, so only hiding the object can finish it. Run makes steps 1, the
        // first frame makes it 2, and the frame after hiding must leave it there.
        IEnumerator Steps()
        {
            while (true)
            {
                steps++;
                yield return null;
            }
        }
        var routine = probe.Run(Steps());
        Assert.Equal(1, steps);
        Frame();
        Assert.Equal(2, steps);
        probe.Object.Shown = false;
        Frame();
        Assert.True(routine.Stopped);
        Assert.Equal(2, steps);
    }

    [Fact]
    public void Steps_hand_over_what_they_have_come_to()
    {
        List<string> told = [];
        // Waits for as many physics steps as it is told and hands the number back; above 2 it
        // throws with the number as its message, so Count(3) fails with "3".
        async Steps<int> Count(int to)
        {
            for (var i = 0; i < to; i++)
                await Wait.PhysicsStep;
            return to > 2 ? throw new InvalidOperationException($"{to}") : to;
        }
        async Steps<string> Tell()
        {
            try
            {
                // The two awaits give 1 and 2, so "3" is told. Count(3) then throws into the
                // catch, which turns it into the result "not 3", and the finally adds "released"
                // last.
                var (one, two) = (await Count(1), await Task.Run(() => 2).InFrame());
                told.Add($"{one + two}");
                return $"{await Count(3)}";
            }
            catch (InvalidOperationException error)
            {
                return $"not {error.Message}";
            }
            finally
            {
                told.Add("released");
            }
        }
        var telling = Tell();
        var routine = probe.Run(telling);
        // The task ends on another thread at a moment that cannot be foreseen, so the loop goes by
        // Done and not by a fixed number of frames.
        while (!routine.Done)
            Frame();
        Assert.Equal(("not 3", "3,released"), (telling.Result, string.Join(",", told)));

        // This time the object is hidden while Count(1) still waits for its physics step. Only the
        // finally runs, which adds one more "released" to the two entries from before: three.
        routine = probe.Run(Tell());
        probe.Object.Shown = false;
        Assert.Equal((true, 3), (routine.Stopped, told.Count));
    }

    [Fact]
    public void Stopping_a_routine_stops_what_it_waits_for_and_what_waits_for_it()
    {
        var after = false;
        Routine? inner = null;
        IEnumerator Inner()
        {
            while (true)
                yield return null;
        }
        IEnumerator Outer()
        {
            inner = probe.Run(Inner());
            yield return inner;
            after = true;
        }
        var outer = probe.Run(Outer());
        // From the outside in: the routine that is being waited for stops together with the one
        // that waits, without a frame in between.
        outer.Stop();
        Assert.True(inner!.Stopped);

        // From the inside out: Outer has put a new routine into inner, and that one is stopped.
        // The waiting routine is looked at after a frame, and it must have stopped and not gone on
        // as if its wait were over.
        outer = probe.Run(Outer());
        inner!.Stop();
        Frame();
        Assert.True(outer.Stopped);
        Assert.False(after);
    }

    [Fact]
    public void What_another_component_does_for_a_routine_outlives_it()
    {
        var steps = 0;
        IEnumerator Inner()
        {
            while (true)
            {
                steps++;
                yield return null;
            }
        }
        // Runs the inner routines, so they belong to its object and not to the probe's, although
        // the probe's routines are what waits for them.
        var lasting = new Probe("lasting");
        world.Add(new SceneObject("B", lasting));
        IEnumerator Outer()
        {
            yield return lasting.Run(Inner());
        }
        async Steps<bool> Awaiting()
        {
            await lasting.Run(Inner());
            return true;
        }
        Routine[] waiting = [probe.Run(Outer()), probe.Run(Awaiting())];
        probe.Object.Destroy();
        Frame();
        Frame();
        Assert.True(Array.TrueForAll(waiting, routine => routine.Stopped));
        // Two inner routines run, one for each way of waiting. Both take a step at once and one in
        // each of the two frames: 2 + 2 + 2 = 6. Fewer would mean that destroying the probe's
        // object had stopped them too.
        Assert.Equal(6, steps);
    }

    [Fact]
    public void A_routine_that_hides_its_own_object_finishes_its_step()
    {
        var told = new List<string>();
        IEnumerator Steps()
        {
            var found = "project";
            try
            {
                yield return null;
                // Stops the routine while its own code is running. The step still goes on to the
                // next yield, so "project" is told; then the finally runs, and "goes on" is not
                // reached.
                probe.Object.Shown = false;
                told.Add(found);
                yield return null;
                told.Add("goes on");
            }
            finally
            {
                told.Add("end");
            }
        }
        probe.Run(Steps());
        Frame();
        Frame();
        Assert.Equal(["project", "end"], told);
    }

    [Fact]
    public void The_next_frame_is_never_this_one()
    {
        var steps = 0;
        IEnumerator Steps()
        {
            yield return null;
            steps++;
            yield return new Ready();
            steps++;
        }
        // Starts the routine from within a frame. Its first yield must not be resumed by that same
        // frame, so steps is still 0 afterwards. The second frame makes it 1, and although Ready
        // is done from the start, going on past it takes the third.
        probe.WhenStarted = _ => probe.Run(Steps());
        Frame();
        Assert.Equal(0, steps);
        Frame();
        Assert.Equal(1, steps);
        Frame();
        Assert.Equal(2, steps);
    }

    /// <summary>
    /// A wait that is over before it begins and remembers whether it was given up.
    /// </summary>
    class Ready : IWait
    {
        public bool Abandoned;
        public bool Done => true;

        public void Abandon() => Abandoned = true;
    }

    [Fact]
    public void What_has_arrived_stays_usable_when_the_routine_hides_its_own_object()
    {
        var wait = new Ready();
        IEnumerator Steps()
        {
            yield return wait;
            // By now the wait has been answered, so ending the routine here must not abandon it:
            // whoever got something from a wait may still be using it.
            probe.Object.Shown = false;
        }
        probe.Run(Steps());
        Frame();
        Assert.False(probe.Object.Shown);
        Assert.False(wait.Abandoned);
    }

    [Fact]
    public void A_routine_that_fails_while_it_ends_leaves_the_others_alone()
    {
        var steps = 0;
        IEnumerator Bad()
        {
            try
            {
                while (true)
                    yield return null;
            }
            finally
            {
                // Runs when Stop ends the routine at its yield. The error must not come out of
                // Stop, nor keep Good from its next step: one at the start and one in the frame
                // make 2.
                throw new InvalidOperationException("broken end");
            }
        }
        IEnumerator Good()
        {
            while (true)
            {
                steps++;
                yield return null;
            }
        }
        var bad = probe.Run(Bad());
        probe.Run(Good());
        bad.Stop();
        Frame();
        Assert.Equal(2, steps);
    }

    [Fact]
    public void A_routine_that_fails_hands_over_nothing_and_whoever_waits_goes_on()
    {
        async Steps<string> Ask()
        {
            await new Ready();
            await Wait.NextFrame;
            throw new InvalidOperationException("broken answer");
        }
        // Ask runs as a routine of its own, so its error stays there: the await gives null, and
        // Tell goes on to "no answer".
        async Steps<string> Tell() => await probe.Run(Ask()) ?? "no answer";
        var telling = probe.Run(Tell());
        for (var i = 0; i < 3; i++)
            Frame();
        Assert.Equal((true, "no answer"), (telling.Done, telling.Result));
    }

    [Fact]
    public void An_error_in_steps_ends_whatever_they_are_a_part_of()
    {
        var told = new List<string>();
        async Steps<int> Fail()
        {
            await Wait.NextFrame;
            throw new InvalidOperationException("broken");
        }
        IEnumerator Outer()
        {
            try
            {
                // Yielded directly and not through Run, so these steps are a part of Outer. Their
                // error ends Outer at this yield: the finally still runs, but "goes on" is not
                // told.
                yield return Fail();
                told.Add("goes on");
            }
            finally
            {
                told.Add("end");
            }
        }
        probe.Run(Outer());
        Frame();
        Frame();
        Assert.Equal(["end"], told);
    }

    [Fact]
    public void Steps_end_with_the_routine_that_they_wait_for()
    {
        var after = false;
        IEnumerator Inner()
        {
            while (true)
                yield return null;
        }
        var inner = probe.Run(Inner());
        // Stopped before anyone waits for it. An await that begins afterwards must end the waiting
        // steps as well, so after stays false.
        inner.Stop();
        async Steps<bool> Outer()
        {
            await inner;
            return after = true;
        }
        var outer = probe.Run(Outer());
        Frame();
        Assert.Equal((true, false), (outer.Stopped, after));
    }
}
