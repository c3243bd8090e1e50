using System.Collections;
using Engine;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Lets the floor's boards run the other way.</summary>
public sealed class FloorTurning
{
    readonly Workbench bench;

    public FloorTurning(Workbench bench)
    {
        this.bench = bench;
        Tool = Ui.IconButton("Parquet", "parquet", "", Open).Says("Zemin", "Floor");
    }

    /// <summary>For the tools of the room.</summary>
    public SceneObject Tool { get; }

    void Open() => Tool.World!.Interface.OpenMenu(Tool, new MenuItem(Texts.Of("Zemini çevir", "Turn the floor"), RotateFloor) { Icon = "rotate-right" });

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
