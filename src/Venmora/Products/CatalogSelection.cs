using System.Numerics;
using Engine;
using Venmora.Backend;

namespace Venmora.Products;

/// <summary>
/// What was chosen for a product, for the members of a set and for the fittings in a body. The outermost product holds it for all of them.
/// </summary>
public partial class CatalogSelection : Component
{
    /// <summary>Body types are the one property whose default may be the product's own.</summary>
    const int BodyType = 39;

    public List<SelectionHoldList> SelectionList { get; set; } = [];

    /// <summary>How far the other parts stand from the first one, and by which angles they are turned from it.</summary>
    public List<Vector3> positions { get; private set; } = [];
    public List<Vector3> rots { get; private set; } = [];

    /// <summary>The choices made for one part.</summary>
    public class SelectionHoldList
    {
        public SceneObject? selectionObject { get; set; }
        public List<CustomerRoomProductSelection> Selections { get; set; } = [];
    }

    /// <summary>Who holds the choices of a product or of a part of one.</summary>
    public static CatalogSelection? HolderOf(SceneObject part) =>
        part.Parent?.Get<ObjectProperties>() is { } owner && HolderOf(owner.Object) is { } outer ? outer : part.Get<CatalogSelection>();

    /// <summary>A part's choices; none when nobody has configured it.</summary>
    public IReadOnlyList<CustomerRoomProductSelection> ChoicesOf(SceneObject part) => ListOf(part)?.Selections ?? [];

    /// <summary>Records find a part's choices by its name, and a copied product has another one.</summary>
    public void Rename(SceneObject part)
    {
        foreach (var choice in ChoicesOf(part))
            choice.GOName = part.Name;
    }

    public CustomerRoomProductSelection? ChoiceOf(SceneObject part, int property) =>
        ListOf(part)?.Selections.Find(choice => choice.CatalogPropertyId == property);

    SelectionHoldList? ListOf(SceneObject part) => SelectionList.Find(list => list.selectionObject == part);

    /// <summary>Notes a property's default, unless something was chosen before.</summary>
    public void CreateSelection(int ProductID, int pID, string? SelectionText, string? DefaultValue, SceneObject SelectionPart)
    {
        if (ChoiceOf(SelectionPart, pID) is not null)
            return;
        if (pID == BodyType && Get<ObjectProperties>()?.aksesuarDefaultGovdeTipiSelectionValue is { Length: > 0 } usual)
            DefaultValue = usual;
        if (ListOf(SelectionPart) is not { } list)
            SelectionList.Add(list = new SelectionHoldList { selectionObject = SelectionPart });
        list.Selections.Add(
            new CustomerRoomProductSelection
            {
                CustomerRoomProductId = ProductID,
                CatalogPropertyId = pID,
                SelectionId = pID,
                SelectionValue = DefaultValue,
                SelectionText = SelectionText,
                GOName = SelectionPart.Name,
            }
        );
    }

    /// <param name="price">Nothing while it is not known.</param>
    public void UpdateSelection(int ProductID, int pID, string? SelectionValue, decimal? price, SceneObject SelectionPart)
    {
        if (ChoiceOf(SelectionPart, pID) is not { } choice || choice.CustomerRoomProductId != ProductID)
            return;
        (choice.SelectionValue, choice.price, choice.GOName) = (SelectionValue, price, SelectionPart.Name);
    }

    /// <summary>Puts a choice in place of the one that a property had; nothing takes that away.</summary>
    public void Choose(SceneObject part, int property, CustomerRoomProductSelection? choice)
    {
        if (ListOf(part) is not { } list)
            SelectionList.Add(list = new SelectionHoldList { selectionObject = part });
        var at = list.Selections.FindIndex(old => old.CatalogPropertyId == property);
        if (at >= 0)
            list.Selections.RemoveAt(at);
        if (choice is not null)
            list.Selections.Insert(at >= 0 ? at : list.Selections.Count, choice);
    }

    public void endEditing()
    {
        (positions, rots) = ([], []);
        if (SelectionList is not [{ selectionObject: { } first }, .. var others])
            return;
        foreach (var other in others.Select(list => list.selectionObject).OfType<SceneObject>())
        {
            positions.Add(other.LocalPosition - first.LocalPosition);
            rots.Add(other.WorldAngles - first.WorldAngles);
        }
    }

    /// <summary>A copied product makes its own choices from now on.</summary>
    protected override void OnCopied()
    {
        SelectionList =
        [
            .. SelectionList
                .Select(list => new SelectionHoldList
                {
                    selectionObject = Twin(list.selectionObject),
                    Selections = [.. list.Selections.Select(choice => choice.Copy())],
                })
                .Where(list => list.selectionObject is not null),
        ];
    }

    /// <summary>
    /// The part at the same place of this product; the product itself for the one that was copied. None for parts that were taken out
    /// before.
    /// </summary>
    SceneObject? Twin(SceneObject? part) =>
        part is not null && part.Parent?.Get<ObjectProperties>() is not null ? Twin(part.Parent)?.Children.ElementAtOrDefault(part.Index)
        : part is null || part.Name == Object.Name ? Object
        : null;
}
