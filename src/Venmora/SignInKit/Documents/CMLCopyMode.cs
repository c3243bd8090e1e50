namespace Venmora.SignInKit;

/// <summary>What becomes of a node's "id" in its copy.</summary>
public enum CMLCopyMode
{
    new_id,
    old_id,
    no_id,
}
