using System.Collections;
using Engine;
using Venmora.Browsing;
using Venmora.Designer.Measure;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Lets the floor's boards run the other way, and tells how many packs of them the room needs.</summary>
public sealed class FloorTurning
{
    readonly Workbench bench;
    readonly KitchenController kitchen;

    /// <summary>The floor, what it wears, and the same turned.</summary>
    sealed record Turning(SceneObject Floor, Material Worn, Task<Material> Made);

    Turning? turning;

    public FloorTurning(Workbench bench, KitchenController kitchen)
    {
        (this.bench, this.kitchen) = (bench, kitchen);
        Tool = Ui.IconButton("Parquet", "parquet", "", Open).Says("Zemin", "Floor");
        // Whoever takes a step back at once means this one.
        bench.History.Leaving += Finish;
    }

    /// <summary>For the tools of the room.</summary>
    public SceneObject Tool { get; }

    /// <summary>The boards are still on their way.</summary>
    public bool IsBusy => turning is not null;

    void Open()
    {
        var menu = Show();
        if (!ProductManagement.IsCurrent)
            bench.Room.Run(Count(menu));
    }

    SceneObject Show()
    {
        List<MenuItem> lines = [new(Texts.Of("Zemini çevir", "Turn the floor"), RotateFloor) { Icon = "rotate-right" }];
        if (ParquetCount.LaidOn(bench.Room.floor) is { } parquet && kitchen.CalculateParkeAdedi() is { } packs)
            lines.Add(
                new MenuItem(
                    Texts.Of($"{packs} paket {parquet.Title} ({parquet.Code})", $"{packs} packs of {parquet.Title} ({parquet.Code})"),
                    () => { }
                )
                {
                    Icon = "parquet",
                    Interactable = false,
                }
            );
        return Tool.World!.Interface.OpenMenu(Tool, lines);
    }

    /// <summary>The catalogue knows the packs.</summary>
    IEnumerator Count(SceneObject menu)
    {
        yield return ProductManagement.Load();
        if (!menu.Exists() || ParquetCount.LaidOn(bench.Room.floor) is null)
            yield break;
        menu.Destroy();
        Show();
    }

    public void RotateFloor()
    {
        Finish();
        if (bench.Room.floor.OrNone() is not { } floor)
            return;
        var worn = floor.Need<MeshRenderer>().SharedMaterials[0];
        turning = new Turning(floor, worn, Task.Run(() => TurnedMaterial.Of(worn, 1)));
        bench.Room.Run(Await(turning));
    }

    IEnumerator Await(Turning one)
    {
        try
        {
            yield return one.Made;
            if (turning == one)
                Finish();
        }
        finally
        {
            // The room was left meanwhile.
            if (turning == one)
                turning = null;
        }
    }

    void Finish()
    {
        if (turning is not { } one)
            return;
        turning = null;
        // Something else may have been put there meanwhile.
        if (!one.Floor.Exists() || one.Floor.Need<MeshRenderer>().SharedMaterials[0] != one.Worn)
            return;
        var step = new AddMaterialCommand(bench.Room, [one.Floor]);
        Surfaces.Turn(one.Floor, one.Made.Result);
        bench.History.Record(step);
    }
}
