using Engine;
using Venmora.Shell;

namespace Venmora.Designer;

/// <summary>Opens and closes the doors and drawers of the selected product.</summary>
public sealed class ProductMovements
{
    readonly TouchControl touch;

    public ProductMovements(TouchControl touch)
    {
        this.touch = touch;
        Tool = new ProductTool(Ui.IconButton("OpenAnimations", "door", "", OpenAnimations).Says("Kapakları aç ve kapat", "Open and close doors"),
            product => product.Get<MovingParts>() is { Movements.Length: > 0 });
    }

    public ProductTool Tool { get; }

    public void OpenAnimations()
    {
        if (touch.selectedObject.OrNone()?.Get<MovingParts>() is not { } parts) return;
        Tool.Button.World!.Interface.OpenMenu(Tool.Button, [.. parts.Movements.Select((movement, i) =>
        {
            // Members of a set may have doors of the same name.
            var before = parts.Movements.Take(i).Count(other => other.Name == movement.Name);
            return new MenuItem(before == 0 ? movement.Name : $"{movement.Name} {before + 1}", () => Play(parts, movement));
        })]);
    }

    /// <summary>What closes is the opening played backwards.</summary>
    public static void Play(MovingParts parts, Movement movement)
    {
        var closes = movement.Name.Contains("Kapat");
        parts.Play(movement, closes ? -1 : 1, closes ? movement.Length : 0);
    }
}
