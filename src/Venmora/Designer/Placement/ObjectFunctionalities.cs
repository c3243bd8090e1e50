using System.Numerics;
using Engine;
using Venmora.Products;

namespace Venmora.Designer;

/// <summary>Puts one product beside another one, on the side that the user names.</summary>
public sealed partial class ObjectFunctionalities(Workbench bench, ProductGroup group, ProductSteps steps, ProductLayers layers) : Component
{
    /// <summary>In the order in which they follow each other clockwise, seen from above.</summary>
    static readonly Side[] around = [Side.Front, Side.Right, Side.Back, Side.Left];

    /// <summary>The product that is being put somewhere; hidden until it has a place.</summary>
    public SceneObject? InstantiatedObj { get; private set; }

    /// <summary>The one that it is put beside.</summary>
    public SceneObject? ColidedObject { get; private set; }

    /// <summary>It stands on one of the sides.</summary>
    public bool instantiated { get; private set; }

    /// <summary>Raised when the two are other ones, and when the product has found a side.</summary>
    public event Action? Changed;

    Action<SceneObject>? finished;

    /// <summary>A new product reaches into another one: the user says on which side it shall stand.</summary>
    public void Ask(SceneObject product, SceneObject other, Action<SceneObject> finished)
    {
        (InstantiatedObj, ColidedObject, this.finished) = (product, other, finished);
        instantiated = product.Shown = false;
        Changed?.Invoke();
    }

    /// <summary>Right 1, left 2, behind 3 or before 4 the other product, as the user sees it now. False when there is no room: then he chooses again.</summary>
    public bool SimplePositioning(int button)
    {
        if (InstantiatedObj is not { } product || ColidedObject is not { } other) return false;
        var stands = Try(product, SideSeen(button, other), other);
        instantiated = product.Shown = stands;
        Changed?.Invoke();
        return stands;
    }

    /// <summary>Whether the product would fit on that side.</summary>
    public bool Fits(int button)
    {
        if (InstantiatedObj is not { } product || ColidedObject is not { } other) return false;
        var (before, shown) = (Pose.Of(product), product.Shown);
        var fits = Try(product, SideSeen(button, other), other);
        before.Give(product);
        product.Shown = shown;
        return fits;
    }

    bool Try(SceneObject product, Side side, SceneObject other)
    {
        product.Shown = true;
        SimplePositioning_Snap((int)side, product, other);
        return Standing.IsInside(product, bench.Room) && Standing.Met(product) is null && !Standing.MeetsCabinet(product);
    }

    /// <summary>Puts a product flush against a side of another one, counted in that one's own directions.</summary>
    public void SimplePositioning_Snap(int side, SceneObject product, SceneObject other) => Beside.Put(product, (Side)side, other);

    static Side SideSeen(int button, SceneObject other) => around[((int)MathF.Round((SidePad.AngleOf(button) - other.WorldAngles.Y) / 90) % 4 + 4) % 4];

    /// <summary>Turns the product where it stands, if it can turn there.</summary>
    public void RotateInstantiated()
    {
        if (InstantiatedObj is not { } product || !instantiated) return;
        var before = Pose.Of(product);
        product.Turn(new Vector3(0, 45, 0));
        if (Standing.KeepOffWalls(product) && Standing.Met(product) is null) return;
        before.Give(product);
        bench.SayNoRoom();
    }

    /// <summary>The product stays where it stands now.</summary>
    public void FinishInstantiate()
    {
        if (!instantiated || InstantiatedObj is not { } product) return;
        var finish = finished;
        Forget();
        finish?.Invoke(product);
    }

    /// <summary>The product is not wanted after all.</summary>
    public void DeleteColidedObject()
    {
        if (InstantiatedObj is not { } product) return;
        var stood = Alignment;
        Forget();
        if (!stood)
        {
            product.Destroy();
            return;
        }
        standsAt.Give(product);
        product.Shown = true;
    }

    void Forget()
    {
        EndAlignment();
        (InstantiatedObj, ColidedObject, finished, instantiated) = (null, null, null, false);
        Changed?.Invoke();
    }
}
