/*
 * Checks that a request sent from a design is followed to its end, and its result told to the
 * right user, after he has left, signed out or closed the window. Send prepares a design, has the
 * server hold back one answer and presses the button; Leave then goes back to the workspace.
 * LetAnswersCome releases the answer, and only after that do the tests look at what is told. The
 * demo server is shared by all tests of the class.
 */
using Engine;
using LocalServer.Http;
using Venmora.Backend;
using Venmora.Offers;
using Venmora.Shell;
using Venmora.Showcases;
using Venmora.Tests.Workspace;
using Venmora.Workspace;
using static Venmora.Tests.Designer.FurnishingTests;

namespace Venmora.Tests.Shell;

/// <summary>Whoever has sent something hears how it went, whatever he does next.</summary>
public sealed class ErrandsTests(DemoServer demo) : IClassFixture<DemoServer>
{
    /// <summary>
    /// The captions of the buttons that are pressed. Send also goes by them to choose which panel
    /// to prepare.
    /// </summary>
    const string Save = "Teklifi kaydet",
        Mail = "Müşteriye PDF olarak gönder",
        Copy = "Kopyayı kaydet",
        Publish = "Yayınla";

    /// <summary>
    /// Each row names the button, the request whose answer is late, whether it is refused as well,
    /// and the words expected. In the third row the offer is not saved although nothing is refused.
    /// </summary>
    [Theory]
    [InlineData(Save, QVS_URL.ADD_PROPOSAL, false, "Teklif kaydedildi.")]
    [InlineData(Save, QVS_URL.ADD_PROPOSAL, true, "Teklif oluşturulamadı.")]
    [InlineData(Save, QVS_URL.GET_PROPOSALLIST, false, "Teklif kaydedilmedi.")]
    [InlineData(Mail, QVS_URL.SEND_PROPOSAL, false, "Teklif gönderildi: ")]
    [InlineData(Copy, QVS_URL.SAVE_AS, true, "Proje kopyalanamadı.")]
    [InlineData(Publish, QVS_URL.CREATE_SHOWCASE_FROM_DESIGN, false, "Tasarım vitrinlerde yayınlandı.")]
    [InlineData(Publish, QVS_URL.GET_PROJECT_BY_ID, true, "Vitrin yayınlanmadı.")]
    public void Who_leaves_the_design_or_closes_the_window_at_once_hears_how_it_went(string press, string path, bool refused, string told)
    {
        using var user = new Furnisher(demo);
        var (visitor, ended) = (user.Visitor, 0);
        visitor.World.Ending += () => ended++;
        Send(user, press, path, refused);
        visitor.World.Close();
        // The answer is still held, so the request to close must wait and not end the world yet.
        Assert.Equal(0, ended);
        Leave(user);
        visitor.LetAnswersCome();
        visitor.Until(() => visitor.Sees(told));
        // A few more frames would show a window that closes despite a refusal, or one that ends
        // twice.
        visitor.Frames(3);
        // What went wrong is read before the window closes.
        Assert.Equal(refused ? 0 : 1, ended);
    }

    /// <summary>Sends something of a design. The answer does not come yet.</summary>
    void Send(Furnisher user, string press, string path, bool refused)
    {
        var (visitor, offer) = (user.Visitor, OfferSystem.instance!);
        user.Place(Article.Sofa, 0, 0);
        // A new address each time keeps the customers of different tests apart on the shared
        // server.
        user.Session.BeginProject("Su Evi", "Ada Su", "", $"ada{Guid.NewGuid():N}@su.example", "");
        user.Touch.DeselectObject();
        visitor.Click("Kaydet");
        // The project must be saved before anything is sent of it, and its own requests must be
        // over before the faults are set.
        visitor.Until(() => !user.Session.IsSaving);
        if (press == Copy)
            user.Gui.Saving.OpenSpecialSavePanel();
        else if (press == Publish)
        {
            user.Gui.Need<ShowcasePublishing>().SaveShowCase();
            visitor.Find<TextInput>("ShowcaseName").Text = "Su salonu";
        }
        else
        {
            offer.ShowOffer();
            // With no request under way, a fault added later cannot meet one that belongs to
            // opening the offer.
            visitor.Until(() => offer.Lines.Any() && Network.UnderWay == 0);
        }
        // Mailing starts from a saved offer, so that is saved first, still without faults.
        if (press == Mail)
        {
            visitor.Click(Save);
            visitor.Until(() => offer.IsSaved);
            offer.OpenSendProposalPanel();
        }
        visitor.Frames(2);
        // Set just before the press, so that it meets the request of the button. A refused request
        // gets a second fault for the same path: its answer is both late and a 503.
        demo.Server.Faults.Add(new Fault(path, FaultKind.Late));
        if (refused)
            demo.Server.Faults.Add(new Fault(path, FaultKind.Fails, 503));
        visitor.Click(press);
        // Returns once an answer is held, so callers can act while the request is surely under
        // way.
        visitor.UntilHeld();
    }

    /// <summary>
    /// Closes the offer, then asks to leave the design, and returns only when the workspace is
    /// open.
    /// </summary>
    static void Leave(Furnisher user)
    {
        OfferSystem.instance!.AskClose();
        user.Gui.Leaving.Ask();
        user.Visitor.Until(() => user.World.SceneName == SceneNames.Workspace);
    }

    [Theory]
    [InlineData(Save, QVS_URL.ADD_PROPOSAL)]
    [InlineData(Mail, QVS_URL.SEND_PROPOSAL)]
    [InlineData(Copy, QVS_URL.SAVE_AS)]
    public void Whoever_comes_next_hears_nothing_of_it(string press, string path)
    {
        using var user = new Furnisher(demo);
        var visitor = user.Visitor;
        Send(user, press, path, refused: false);
        Leave(user);
        SignOut.Everywhere(visitor.World);
        visitor.World.OpenScene(QVSLoginScene.Name);
        visitor.LetAnswersCome();
        // An empty message proves something only when no errand is left that could still write
        // one.
        visitor.Until(() => !visitor.World.Find<Errands>("Errands")!.Any);
        Assert.Equal("", user.Message);
    }

    [Fact]
    public void Nothing_goes_on_in_the_name_of_who_has_signed_in_to_the_catalogue_since()
    {
        using var user = new Furnisher(demo);
        var visitor = user.Visitor;
        // Here the answer to reading the project is held, not that to SAVE_AS, so the copying
        // itself is still to come when the user changes.
        Send(user, Copy, QVS_URL.GET_PROJECT_BY_ID, refused: false);
        Leave(user);
        const string next = "mert@venmora.example";
        // The next user is signed in through the client and the token set directly, without a
        // sign-out that might drop the errand by itself.
        var signingIn = LoginConfiguration.Client.SignIn(next, "mavi-kanepe");
        visitor.Until(() => signingIn.Done);
        (LoginConfiguration.AccessToken, LoginConfiguration.Email) = (signingIn.AccessToken()!, next);
        visitor.World.OpenScene(QVSLoginScene.Name);
        visitor.Until(() => visitor.Sees("Merhaba Mert"));
        visitor.LetAnswersCome();
        visitor.Until(() => !visitor.World.Find<Errands>("Errands")!.Any);
        Assert.DoesNotContain("kopya", user.Message);
    }

    [Fact]
    public void What_arrives_while_somebody_signs_out_is_not_there_for_the_next_user()
    {
        using var user = new Furnisher(demo);
        var (visitor, offer) = (user.Visitor, OfferSystem.instance!);
        Send(user, Save, QVS_URL.ADD_PROPOSAL, refused: false);
        visitor.LetAnswersCome();
        visitor.Until(() => offer.IsSaved);
        // Only the PDF is late: the offer has been saved and its answer has come.
        demo.Server.Faults.Add(new Fault(QVS_URL.GET_PROPOSALPDF, FaultKind.Late));
        offer.GetProposalPDF();
        visitor.UntilHeld();
        Leave(user);
        PanelHandler.Current!.LogOut();
        // The answer is released two frames after signing out has begun, before the login screen
        // is awaited.
        visitor.Frames(2);
        visitor.LetAnswersCome();
        visitor.Until(() => visitor.Sees("Stüdyoya giriş"));
        Assert.Null(visitor.World.Find("SharingPanel"));
    }

    [Fact]
    public void Whoever_insists_closes_the_window_although_no_answer_comes()
    {
        using var user = new Furnisher(demo);
        var ended = 0;
        user.World.Ending += () => ended++;
        Send(user, Mail, QVS_URL.SEND_PROPOSAL, refused: false);
        user.World.Close();
        user.Visitor.Frames(3);
        // The first Close waits for the held answer; the second ends the world at once, though the
        // answer has still not come.
        Assert.Equal(0, ended);
        user.World.Close();
        Assert.Equal(1, ended);
    }

    [Fact]
    public void Who_has_gone_on_hears_that_something_was_not_deleted()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenHome();
        visitor.Click("Projelerim");
        visitor.Until(() => visitor.World.All<ProjectCard>().Any());
        // The deletion is both held back and refused with 403, so the user is in another scene
        // when the refusal arrives.
        demo.Server.Faults.Add(new Fault(QVS_URL.DeleteCustomerProject, FaultKind.Late));
        demo.Server.Faults.Add(new Fault(QVS_URL.DeleteCustomerProject, FaultKind.Fails, 403));
        PanelHandler.Current!.RemoveSelectedItem(visitor.World.All<ProjectCard>().First());
        visitor.UntilHeld();
        visitor.World.OpenScene(SceneNames.Offer);
        visitor.Frames(3);
        visitor.LetAnswersCome();
        visitor.Until(() => visitor.Sees("Silinemedi"));
    }
}
