using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora;

/// <summary>
/// The backend may have made a project whose answer was lost. The next try looks for it, or the user would have it twice.
/// </summary>
static class EarlierProjects
{
    /// <summary>The numbers of the projects that this user has made with the same name for the same customer, newest first.</summary>
    public static async Steps<Answer<int[]>> Alike(ProjectVM project)
    {
        var listing = QVSConnectionPool.Client.Get(QVS_URL.PROJECT_LIST_DETAIL);
        await listing;
        var projects = await Task.Run(listing.Result<List<ProjectSummary>>).InFrame();
        return new(
            listing,
            projects
                ?.Where(known => known.ProjectName == project.ProjectName && SavedWork.MayBeMine(known.CreatorId))
                .Where(known => Contacts.AreSameMail(known.CustomerMail, project.CustomerMail))
                .Select(known => int.TryParse(known.Id, out var id) ? id : 0)
                .Where(id => id > 0)
                .OrderDescending()
                .ToArray()
        );
    }

    /// <summary>One of the projects that wait on this device has got this number there, and does not know it.</summary>
    public static async Steps<bool> IsMadeFrom(ProjectVM[] waiting, int number)
    {
        foreach (var own in waiting.Where(own => own.Id < 0))
            if (
                (await Alike(own)).Record?.Contains(number) == true
                && await new ProjectRequest(number).Read() is { } made
                && SavedWork.IsFromEarlierTry(made, own)
            )
                return true;
        return false;
    }

    /// <summary>
    /// Looks for a project that the workspace has asked for before: nobody has made a room in it yet. Also tells whether the backend has
    /// answered.
    /// </summary>
    public static async Steps<(bool Answered, Project? Made)> FindEmpty(ProjectVM project)
    {
        if ((await Alike(project)).Record is not { } alike)
            return (false, null);
        if (alike.Length == 0)
            return (true, null);
        var made = await new ProjectRequest(alike[0]).Read();
        return (made is not null, made is { CustomerRooms: null or { Count: 0 } } ? made : null);
    }
}
