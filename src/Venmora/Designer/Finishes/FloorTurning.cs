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

    public FloorTurning(Workbench bench, KitchenController kitchen)
    {
        (this.bench, this.kitchen) = (bench, kitchen);
        Tool = Ui.IconButton("Parquet", "parquet", "", Open).Says("Zemin", "Floor");
    }

    /// <summary>For the tools of the room.</summary>
    public SceneObject Tool { get; }

    void Open()
    {
        var menu = Show();
        if (!ProductManagement.IsCurrent) bench.Room.Run(Count(menu));
    }

    SceneObject Show()
    {
        List<MenuItem> lines = [new(Texts.Of("Zemini çevir", "Turn the floor"), RotateFloor) { Icon = "rotate-right" }];
        if (ParquetCount.LaidOn(bench.Room.floor) is { } parquet && kitchen.CalculateParkeAdedi() is { } packs)
            lines.Add(new MenuItem(Texts.Of($"{packs} paket {parquet.Title} ({parquet.Code})", $"{packs} packs of {parquet.Title} ({parquet.Code})"), () => { }) { Icon = "parquet", Interactable = false });
        return Tool.World!.Interface.OpenMenu(Tool, lines);
    }

    /// <summary>The catalogue knows the packs.</summary>
    IEnumerator Count(SceneObject menu)
    {
        yield return ProductManagement.Load();
        if (!menu.Exists() || ParquetCount.LaidOn(bench.Room.floor) is null) yield break;
        menu.Destroy();
        Show();
    }

    public void RotateFloor() => bench.Room.Run(Turn());

    IEnumerator Turn()
    {
        if (bench.Room.floor.OrNone() is not { } floor) yield break;
        var step = new AddMaterialCommand(bench.Room, [floor]);
        var before = floor.Need<MeshRenderer>().SharedMaterials[0];
        yield return Surfaces.Turn(floor);
        if (floor.Exists() && floor.Need<MeshRenderer>().SharedMaterials[0] != before) bench.History.Record(step);
    }
}
