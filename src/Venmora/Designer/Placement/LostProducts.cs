/*
 * Leads the user through a queue of products that lost their place, one at a time. Take fills the
 * queue and Ask begins the mode; Update then shows the first product under the pointer, and a
 * click or the bar's button settles it and moves on to the next. The shown product is the head of
 * the queue, so it has to be put away or released before the queue moves on. Places that are found
 * join the command of the plan change.
 */
using System.Numerics;
using Engine;
using Venmora.Products;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Products that a new plan has no place for. The user says of one after the other where it goes, or lets it go.</summary>
public sealed class LostProducts : Component, IUpdate
{
    readonly Workbench bench;
    readonly Mode mode;
    readonly Text line;
    readonly Queue<(SceneObject Product, Pose Stood)> waiting = [];
    /// <summary>
    /// Set by Take before anything waits, so it is there whenever a click finds a place.
    /// </summary>
    WallsCommand? step;
    Vector2 pointedAt;
    /// <summary>
    /// Null unless the head of the queue stands in the room as a preview.
    /// </summary>
    SceneObject? shown;

    /// <summary>A set that was taken apart is one thing as long as it is shown.</summary>
    BoxCollider? whole;

    public LostProducts(Workbench bench)
    {
        this.bench = bench;
        var bar = Bars.Sentence("LostHint", null, ("Odadan çıkar", "Take it out"), LetGo, icon: "trash");
        line = bar.Children[0].Need<Text>();
        mode = new Mode
        {
            Begun = Say,
            Ended = End,
            Bar = bar,
            Pointer = CursorShape.Crosshair,
            LooksAround = true,
            Clicked = tap => PutAt(tap.Position),
        };
        // Taking the plan back brings them all back.
        bench.History.Leaving += Forget;
    }

    internal void Take(IEnumerable<SceneObject> products, WallsCommand step)
    {
        // What is left of an earlier plan goes first, while the queue still belongs to it.
        Forget();
        this.step = step;
        foreach (var product in products)
            waiting.Enqueue((product, Pose.Of(product)));
        Ask();
    }

    /// <summary>As soon as the room can be seen: a plan may have changed it.</summary>
    public void Ask()
    {
        if (waiting.Count > 0 && bench.LowerBar.Object.Parent is { ShownInTree: true })
            bench.Modes.Begin(mode);
    }

    internal void Forget()
    {
        // The order matters: PutAway reads the pose at the head of the queue, and an empty queue
        // keeps End from announcing lost products.
        PutAway();
        waiting.Clear();
        if (bench.Modes.Current == mode)
            bench.Modes.End();
    }

    void Say()
    {
        if (!waiting.TryPeek(out var next))
            return;
        // Makes Update take a resting pointer for a moved one, so the next product appears without
        // a movement of the mouse.
        pointedAt = default;
        // The product asked about is not counted: with three waiting, the line speaks of 2 more.
        var (name, more) = (next.Product.Need<ObjectProperties>().ShownName, waiting.Count - 1);
        line.Content =
            more == 0
                ? Texts.Of(
                    $"{name}: yeni planda yeri yok. Koyulacağı yere tıklayın.",
                    $"{name} has no place in the new plan. Click where it should go."
                )
                : Texts.Of(
                    $"{name}: yeni planda yeri yok. Koyulacağı yere tıklayın. {more} ürün daha var.",
                    $"{name} has no place in the new plan. Click where it should go. {more} more to come."
                );
    }

    void LetGo()
    {
        PutAway();
        waiting.Dequeue();
        Next();
    }

    void Next()
    {
        if (waiting.Count == 0)
            bench.Modes.End();
        else
            Say();
    }

    /// <summary>Whoever does something else lets them all go, and learns which they are.</summary>
    void End()
    {
        // Also runs when the last product was settled; then the queue is empty and nothing is
        // announced.
        PutAway();
        if (waiting.Count == 0)
            return;
        // Products of the same name are named once.
        var names = string.Join(", ", waiting.Select(next => next.Product.Need<ObjectProperties>().ShownName).Distinct());
        waiting.Clear();
        Object.World!.Interface.Toast(
            Texts.Of($"Yeni planda yeri kalmadı: {names}", $"The new plan has no place for: {names}"),
            "warning",
            error: true
        );
    }

    void PutAway()
    {
        if (shown is null)
            return;
        // Before Release, which empties the field. The product gets its former pose back, not that
        // of the preview.
        waiting.Peek().Stood.Give(shown);
        bench.Products.Keeper!(Release());
    }

    /// <summary>It is a product like all others again.</summary>
    SceneObject Release()
    {
        var product = shown!;
        product.Tag = PlacedProducts.Tag;
        // Only a box that Show switched on is held here, so a product whose box was on already
        // keeps it.
        whole?.Enabled = false;
        (shown, whole) = (null, null);
        return product;
    }

    void IUpdate.Update()
    {
        var (world, at) = (Object.World!, Object.World!.Input.Pointer);
        // Looking for a place is repeated only when the pointer has moved.
        if (bench.Modes.Current != mode || at == pointedAt || waiting.Count == 0)
            return;
        pointedAt = at;
        if (world.Interface.Covers(at))
            PutAway();
        else
            mode.Pointer = Show(at) ? CursorShape.Crosshair : CursorShape.Forbidden;
    }

    /// <summary>It stands where it would, and no other tool knows of it yet.</summary>
    bool Show(Vector2 pointer)
    {
        if (Camera.Main is not { } camera)
            return false;
        if (shown is null)
        {
            shown = waiting.Peek().Product;
            // Without the tag, searches for placed products do not find the preview.
            shown.Tag = "";
            whole = shown.Get<BoxCollider>() is { Enabled: false } box ? box : null;
            whole?.Enabled = true;
            bench.Room.Object.Parent!.Children.Add(shown);
        }
        // For what hangs, Putting alone decides. What stands must also be free there, or become so
        // by stepping aside.
        if (
            Putting.Put(shown, camera.ScreenRay(pointer), bench.Room)
            && (shown.Get<OnWall>() is not null || Standing.IsFree(shown, bench.Room) || Standing.StepAside(shown, bench.Room))
        )
            return true;
        PutAway();
        return false;
    }

    void PutAt(Vector2 pointer)
    {
        // Tried again at the click itself, which need not be where Update last looked. Without
        // room the product stays first in the queue.
        if (!Show(pointer))
        {
            bench.SayNoRoom();
            return;
        }
        // Released first, so that it has its tag again when TellPlaced runs.
        var product = Release();
        var stood = waiting.Dequeue().Stood;
        step!.Add(new FoundPlaceCommand(bench.History.Collect(() => bench.Products.TellPlaced(product)), product, stood));
        bench.History.TellChanged();
        Next();
    }
}
