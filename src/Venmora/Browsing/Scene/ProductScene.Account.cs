using Venmora.Shell;

namespace Venmora.Browsing;

/// <remarks>The visitor's account, and the customers for whom he keeps favourites.</remarks>
public sealed partial class ProductScene
{
    public void RegisterRestriction() => ProjectManagement.projectInstance!.ProductInfoSceneLoginRestriction("Register");
}
