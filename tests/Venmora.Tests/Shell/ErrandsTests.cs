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
    const string Save = "Teklifi kaydet",
        Mail = "Müşteriye PDF olarak gönder",
        Copy = "Kopyayı kaydet",
        Publish = "Yayınla";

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
        var (visitor, offer, ended) = (user.Visitor, OfferSystem.instance!, 0);
        visitor.World.Ending += () => ended++;
        user.Place(Article.Sofa, 0, 0);
        user.Session.BeginProject("Su Evi", "Ada Su", "", $"ada{path.Length}{refused}@su.example", "");
        user.Touch.DeselectObject();
        visitor.Click("Kaydet");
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
            visitor.Until(() => offer.Lines.Any() && Network.UnderWay == 0);
        }
        if (press == Mail)
        {
            visitor.Click(Save);
            visitor.Until(() => offer.IsSaved);
            offer.OpenSendProposalPanel();
        }
        visitor.Frames(2);
        demo.Server.Faults.Add(new Fault(path, FaultKind.Late));
        if (refused)
            demo.Server.Faults.Add(new Fault(path, FaultKind.Fails, 503));
        visitor.Click(press);
        visitor.UntilHeld();
        visitor.World.Close();
        Assert.Equal(0, ended);
        offer.AskClose();
        user.Gui.Leaving.Ask();
        visitor.Until(() => visitor.World.SceneName == SceneNames.Workspace);
        visitor.LetAnswersCome();
        visitor.Until(() => visitor.Sees(told));
        visitor.Frames(3);
        // What went wrong is read before the window closes.
        Assert.Equal(refused ? 0 : 1, ended);
    }

    [Fact]
    public void Who_has_gone_on_hears_that_something_was_not_deleted()
    {
        using var visitor = new Visitor(demo);
        visitor.OpenHome();
        visitor.Click("Projelerim");
        visitor.Until(() => visitor.World.All<ProjectCard>().Any());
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
