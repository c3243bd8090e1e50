/*
 * Turns a scanned, typed or pictured code into an open project. All three ways end in Find, which
 * runs FindProject: it fetches the project list, looks for a project whose code occurs in the
 * text, and shows that project or says why there is none.
 */
using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora.Workspace;

/// <summary>Finds the project that a scanned or typed code means.</summary>
public sealed class ProjectCodeReader : Component
{
    public required PanelHandler Panels { get; init; }
    public required TextInput Code { get; init; }
    public required Text Message { get; init; }

    static ICodeScanner Scanner => Device.Current.Scanner;

    /// <summary>
    /// Listens to the scanner only while enabled. OnDisabled has to take the handler off again, or
    /// reopening would make one scan search twice.
    /// </summary>
    protected override void OnEnabled()
    {
        Say("");
        Scanner.Scanned += Find;
    }

    protected override void OnDisabled() => Scanner.Scanned -= Find;

    /// <summary>
    /// Blank input is ignored without a request or a message.
    /// </summary>
    public void TakeTyped()
    {
        if (Code.Text.Trim() is { Length: > 0 } typed)
            Find(typed);
    }

    public void ChoosePicture() => Run(CodeFile.Read(Find, Say));

    void Find(string code) => Run(FindProject(code));

    IEnumerator FindProject(string code)
    {
        Say("");
        var overlay = Panels.Need<LoginScript>().LoadingAndError;
        var request = QVSConnectionPool.Client.Get(QVS_URL.PROJECT_LIST_DETAIL);
        yield return overlay.WaitFor(request, "Proje aranıyor…", "Looking for the project…");
        overlay.DeActiveAll();
        if (overlay.GivenUp)
            yield break;
        // Null means that the list could not be read, which is told apart from a list without a
        // match. Among several matches the longest code wins: with projects AB1 and AB12, a text
        // ending in "/ab12" contains both and means AB12.
        if (ProjectOperations.ReadProjects(request) is not { } projects)
            Say(Texts.Of("Projelere ulaşılamadı. Yeniden deneyin.", "The projects cannot be reached. Try again."));
        // The code may stand inside an address.
        else if (
            projects
                .Where(project => project.ProjectCode is { Length: > 0 } own && code.Contains(own, StringComparison.OrdinalIgnoreCase))
                .MaxBy(project => project.ProjectCode!.Length)
            is not { } found
        )
            Say(Texts.Of("Bu kodla bir projeniz yok.", "You have no project with this code."));
        else
        {
            // Only a hit closes the code panel; after the other outcomes it stays open for another
            // try.
            Panels.ShowProject(found);
            Panels.CloseQrCodePanel();
        }
    }

    /// <summary>
    /// An empty text hides the message's object as well.
    /// </summary>
    void Say(string text)
    {
        Message.Content = text;
        Message.Object.Shown = text.Length > 0;
    }
}
