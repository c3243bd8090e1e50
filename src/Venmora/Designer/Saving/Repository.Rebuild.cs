using Engine;
using Venmora.Designer;

namespace Venmora;

/// <remarks>The steps in which the open designer puts a design up, for others who need one of them.</remarks>
public sealed partial class Repository
{
    static DesignRebuild Rebuild => World.Current.Find<DesignRebuild>("SCRIPTS") ?? throw new InvalidOperationException("The designer is not open.");
}
