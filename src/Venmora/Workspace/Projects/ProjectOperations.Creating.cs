/*
 * Creates a project with its customer from the quick form, and stores an address for the signed-in
 * user. AddQuickProject checks the form, copies its texts into a record, and asks the backend
 * about the customer's e-mail unless that is already settled. Create then does the work, either
 * directly or after the user has agreed in a dialog. The two share panels.Unheard, which remembers
 * a project whose creation request got no clear reply, so that a repeated attempt first looks for
 * what the earlier one may have made.
 */
using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Shell;

namespace Venmora.Workspace;

public static partial class ProjectOperations
{
    /// <summary>
    /// Creates the project that the panel describes, together with its customer. Somebody whom the backend knows by this address gets it
    /// after a question.
    /// </summary>
    public static IEnumerator AddQuickProject()
    {
        var (session, panels) = (Repository.Current, PanelHandler.Current!);
        if (!panels.ProjectForm.Check(session.User))
            yield break;
        var login = panels.Need<LoginScript>();
        // The texts are copied here, so the project keeps them while the routine waits and after
        // the form is cleared.
        var project = new ProjectVM
        {
            CustomerName = login.CustomerNameInputField.Text,
            CustomerPhone = login.CustomerPhoneInputField.Text,
            CustomerMail = login.CustomerMailInputField.Text,
            ProjectName = panels.ProjectName.Text,
            CustomerAddress = new CustomerAddressDTO { Address1 = login.CustomerAddressField.Text },
        };
        if (!CustomerQuestion.IsSettled(panels.Unheard, project.CustomerMail))
        {
            var (overlay, asking) = (login.LoadingAndError, new CustomerQuestion(project.CustomerMail));
            yield return overlay.WaitFor(asking.Request, "Kayıtlı müşteriler kontrol ediliyor.", "Checking existing users.");
            var answer = asking.Answer;
            // Unknown leaves the overlay up because Create follows at once and goes on using it;
            // the other answers end this routine.
            if (answer != CustomerAnswer.Unknown)
                overlay.DeActiveAll();
            // None means that the question itself got no answer, so nothing is created. Whoever
            // gave up waiting sees no error. GivenUp is read after DeActiveAll, so closing the
            // overlay must leave it as it was.
            if (answer == CustomerAnswer.None && !overlay.GivenUp)
                overlay.ShowError(Failure(asking.Request));
            // This routine ends while the dialog is open. Creation runs as a routine of its own
            // from the callback, with the record built above.
            if (answer == CustomerAnswer.Known)
                NewProjectDialog.AskAboutKnownCustomer(login.CustomerMailInputField, () => Errands.Follow(panels.Run(Create(project))));
            if (answer != CustomerAnswer.Unknown)
                yield break;
        }
        yield return Create(project);
    }

    static IEnumerator Create(ProjectVM project)
    {
        var panels = PanelHandler.Current!;
        var overlay = panels.Need<LoginScript>().LoadingAndError;
        project.CustomerChecked = true;
        Project? made = null;
        // An earlier request for the same project may have succeeded without its answer arriving.
        // A project found here is taken over, and the create request below is skipped.
        if (panels.HasAskedFor(project))
        {
            var looking = EarlierProjects.FindEmpty(project);
            yield return overlay.WaitFor(Repository.Current.Run(looking), "Proje oluşturuluyor…", "Creating the project…");
            (var answered, made) = looking.Result;
            // Without an answer it stays open whether the project exists, so creating is refused
            // rather than risking a second one. Unheard is left untouched, and the next attempt
            // looks again.
            if (!answered)
            {
                overlay.ShowError($"{Texts.Of(notCreated.Turkish, notCreated.English)} {FailedRequest.Advice(reached: false)}");
                yield break;
            }
        }
        if (made is null)
        {
            var request = Repository.CreateProject(project);
            yield return overlay.WaitFor(request, "Proje oluşturuluyor…", "Creating the project…");
            made = request.Result<Project>();
            if (made is null)
            {
                // Only an unheard request is remembered; after a clear refusal the next attempt
                // has nothing to look for.
                panels.Unheard = request.IsUnheard() ? project : null;
                overlay.ShowError(Failure(request));
                yield break;
            }
        }
        panels.Unheard = null;
        overlay.DeActiveAll();
        panels.ClearProjectForm();
        panels.CloseCreateProjectPanel();
        // The ids from the server go into the record before the panels receive it.
        Repository.TakeIds(project, made);
        panels.TakeNewProject(project);
    }

    static readonly (string Turkish, string English) notCreated = ("Proje oluşturulamadı.", "The project was not created.");

    static string Failure(HttpRequest request) => request.Failure(notCreated.Turkish, notCreated.English);

    /// <summary>Stores an address of the signed-in user, as the inputs say that are shown at the time.</summary>
    public static IEnumerator CreateCustomerAddress() =>
        Send(
            QVS_URL.CUSTOMERADRESS_CREATE,
            new CustomerAddress
            {
                Address1 = Typed("Address1"),
                AddressTitle = Typed("AddressTitle"),
                Phone = Typed("CustomerTel"),
                Notes = Typed("CustomerMail"),
                CustomerId = QVSConnectionPool.UserID,
                CityId = 1,
                CityCountyId = 1,
            }
        );

    static string Typed(string input) => World.Current.Find<TextInput>(input)?.Text ?? "";

    /// <summary>
    /// CreateCustomerAddress reads the inputs when it is called, but the request is made only once
    /// this routine runs. A failure is logged and not shown.
    /// </summary>
    static IEnumerator Send(string address, BaseDTO record)
    {
        var request = QVSConnectionPool.GenerateJsonRequest(QVS_URL.baseURL + address, record.ToJSON());
        yield return request;
        if (request.Failed)
            Log.Warning($"request error: {request.Error}");
    }
}
