using Engine;
using Venmora.Backend;

namespace Venmora.Products;

/// <summary>What was chosen in the configurator for a product and its parts.</summary>
public partial class CatalogSelection : Component
{
    public List<SelectionHoldList> SelectionList { get; set; } = [];

    /// <summary>The choices made for one part.</summary>
    public class SelectionHoldList
    {
        public SceneObject? selectionObject { get; set; }
        public List<CustomerRoomProductSelection> Selections { get; set; } = [];
    }
}
