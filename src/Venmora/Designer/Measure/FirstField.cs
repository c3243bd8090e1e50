using Engine;

namespace Venmora.Designer.Measure;

/// <summary>Lets people type at once where a form has appeared.</summary>
sealed class FirstField : Component
{
    public required TextInput Field { get; init; }

    protected override void OnEnabled()
    {
        Object.World!.Interface.Focus = Field.Object;
        Field.SelectAll();
    }
}
