/*
 * Checks that keys queued faster than frames run are still seen with the Shift state they were
 * pressed under.
 */
namespace Engine.Tests.Input;

public class KeyTests
{
    [Fact]
    public void A_key_goes_with_what_was_held_when_it_was_pressed()
    {
        var world = new World();
        InputEvent[] typedFast =
        [
            new(InputKind.KeyDown) { Key = Key.Tab },
            new(InputKind.KeyUp) { Key = Key.Tab },
            new(InputKind.KeyDown) { Key = Key.LeftShift },
            new(InputKind.KeyDown) { Key = Key.K },
            new(InputKind.KeyUp) { Key = Key.LeftShift },
        ];
        foreach (var item in typedFast)
            world.Input.Add(item);
        var seen = new List<(Key, bool)>();
        // Shift is read while the key is being handled, and must be down for K although its
        // release is already queued. Keys from LeftShift on in the enum are left out.
        world.HandlingInput += () =>
            seen.AddRange(
                world
                    .Input.Events.Where(item => item.Kind == InputKind.KeyDown && item.Key < Key.LeftShift)
                    .Select(item => (item.Key, world.Input.Shift))
            );
        for (var i = 0; i < 4; i++)
            world.Frame(1 / 60.0);
        Assert.Equal([(Key.Tab, false), (Key.K, true)], seen);
    }
}
