using System.Collections;
using Engine;
using Venmora.Backend;
using Venmora.Designer;
using Venmora.Shell;

namespace Venmora.Workspace;

public static partial class ProjectOperations
{
    /// <summary>Creates the project that the panel describes, together with its customer. Somebody whom the backend knows by this address gets it after a question.</summary>
    public static IEnumerator AddQuickProject()
    {
        var (session, panels) = (Repository.Current, PanelHandler.Current!);
        if (!panels.ProjectForm.Check(session.User)) yield break;
        var login = panels.Need<LoginScript>();
        var project = new ProjectVM
        {
            CustomerName = login.CustomerNameInputField.Text,
            CustomerPhone = login.CustomerPhoneInputField.Text,
            CustomerMail = login.CustomerMailInputField.Text,
            ProjectName = panels.ProjectName.Text,
            CustomerAddress = new CustomerAddressDTO { Address1 = login.CustomerAddressField.Text }
        };
        if (!session.User && !panels.HasAskedFor(project))
        {
            var looking = Repository.FindCustomer(project.CustomerMail);
            yield return login.LoadingAndError.WaitFor(looking, "Kayıtlı müşteriler kontrol ediliyor.", "Checking existing users.");
            if (looking.Failed)
            {
                login.LoadingAndError.DeActiveAll();
                if (!login.LoadingAndError.GivenUp) login.LoadingAndError.ShowError(looking.Failure("Proje oluşturulamadı.", "The project was not created."));
                yield break;
            }
            if (looking.Result<CustomerFR>() is { Id: not null })
            {
                login.LoadingAndError.DeActiveAll();
                NewProjectDialog.AskAboutKnownCustomer(project.CustomerMail, () => panels.Run(Create(project)));
                yield break;
            }
        }
        yield return Create(project);
    }

    static IEnumerator Create(ProjectVM project)
    {
        var (session, panels) = (Repository.Current, PanelHandler.Current!);
        var overlay = panels.Need<LoginScript>().LoadingAndError;
        Project? made = null;
        if (panels.HasAskedFor(project))
        {
            var looking = session.Run(session.FindEmpty(project));
            while (!looking.Done)
            {
                overlay.ShowLoading("Proje oluşturuluyor…", "Creating the project…");
                yield return null;
            }
            made = looking.Last as Project;
        }
        if (made is null)
        {
            var request = Repository.CreateProject(project);
            yield return overlay.WaitFor(request, "Proje oluşturuluyor…", "Creating the project…");
            made = request.Result<Project>();
            panels.Unheard = made is null && request.NotReached() ? project : null;
            if (made is null)
            {
                overlay.DeActiveAll();
                overlay.ShowError(request.Failure("Proje oluşturulamadı.", "The project was not created."));
                yield break;
            }
        }
        overlay.DeActiveAll();
        panels.ClearProjectForm();
        panels.CloseCreateProjectPanel();
        Repository.TakeIds(project, made);
        panels.TakeNewProject(project);
    }

    /// <summary>Stores an address of the signed-in user, as the inputs say that are shown at the time.</summary>
    public static IEnumerator CreateCustomerAddress() => Send(QVS_URL.CUSTOMERADRESS_CREATE, new CustomerAddress
    {
        Address1 = Typed("Address1"),
        AddressTitle = Typed("AddressTitle"),
        Phone = Typed("CustomerTel"),
        Notes = Typed("CustomerMail"),
        CustomerId = QVSConnectionPool.UserID,
        CityId = 1,
        CityCountyId = 1
    });

    static string Typed(string input) => World.Current.Find<TextInput>(input)?.Text ?? "";

    static IEnumerator Send(string address, BaseDTO record)
    {
        var request = QVSConnectionPool.GenerateJsonRequest(QVS_URL.baseURL + address, record.ToJSON());
        yield return request;
        if (request.Failed) Log.Warning($"request error: {request.Error}");
    }
}
