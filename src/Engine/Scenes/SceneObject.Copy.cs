namespace Engine;

public sealed partial class SceneObject
{
    /// <summary>
    /// Copies the whole tree with the values of its components. References inside the tree point into the copy, others stay as they are;
    /// handlers that were added at run time are not copied; meshes, materials and textures are shared.
    /// </summary>
    public SceneObject Copy(SceneObject? under = null)
    {
        var copies = new Dictionary<object, object>(ReferenceEqualityComparer.Instance);
        var copy = CopyTree(copies);
        foreach (var component in copies.Values.OfType<Component>())
            FieldCopier.Redirect(component, copies);
        foreach (var component in copies.Values.OfType<Component>())
            component.OnCopied();
        copy.Name = name + "(Clone)";
        if (under is not null)
            copy.SetParent(under);
        return copy;
    }

    SceneObject CopyTree(Dictionary<object, object> copies)
    {
        var copy = new SceneObject(name)
        {
            tag = tag,
            layer = layer,
            shown = shown,
            localPosition = localPosition,
            localRotation = localRotation,
            localScale = localScale,
            poseIsStale = true,
        };
        copy.rect = rect?.CopyFor(copy);
        copies[this] = copy;
        foreach (var component in Components)
        {
            var twin = component.Clone();
            copies[component] = twin;
            copy.Components.Add(twin);
        }
        foreach (var child in Children)
            copy.Children.Add(child.CopyTree(copies));
        return copy;
    }
}
