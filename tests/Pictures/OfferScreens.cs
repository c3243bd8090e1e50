using System.Collections;
using Engine;
using Venmora;
using Venmora.Backend;
using Venmora.Offers;
using Venmora.Shell;

namespace Pictures;

/// <summary>Offers without a design.</summary>
static class OfferScreens
{
    public static readonly Screen[] All =
    [
        new("offer-new", app => Open(app, _ => { })),
        new("offer-search", Search),
        new("offer-saved", app => OpenSaved(app, _ => { })),
        new("offer-edited", app => OpenSaved(app, offer =>
            {
                var line = offer.Lines.First();
                offer.ChangeObjectDiscount(line, "10");
                offer.SelectedOfferItem(line);
                app.World.Find<Toggle>("LibraryButton")!.On = false;
            })),
        new("offer-customer", app => OpenSaved(app, offer => offer.OpenSavePanel())),
        new("offer-of-design", app =>
            PlacedProductScreens.Open(app, [(Article.Armchair, 1, 0), (Article.BaseCabinet80, -1.5f, 0)], scripts =>
            {
                Venmora.Designer.TouchControl.instance!.DeselectObject();
                scripts.Need<OfferSystem>().ShowOffer();
            })
        ),
        new("offer-summary", Summary),
        new("offer-project", app => PlacedProductScreens.Open(app, [(Article.Armchair, 1, 0)], scripts =>
            {
                Venmora.Designer.TouchControl.instance!.DeselectObject();
                scripts.Need<OfferSystem>().ShowOffer();
                scripts.Need<OfferSystem>().OpenSavePanel();
            })),
        new("offer-guest", app => PlacedProductScreens.Open(app, [(Article.Armchair, 1, 0)], scripts =>
            {
                Venmora.Designer.TouchControl.instance!.DeselectObject();
                scripts.Need<Venmora.SignInKit.UserLoginRegisterScript>().GoToRegisterPanel();
            })),
        new("offer-workspace", app => Workspace(app)),
        new("offer-list", app => OpenSaved(app, offer => offer.GetProposalList())),
        new("offer-stored", app => OpenSaved(app, offer =>
            {
                offer.OpenCustomerProposalListPanel();
                offer.GetProposalDetail(offer.ProposalID);
            })),
    ];

    static IEnumerator Search(App app)
    {
        yield return Open(app, _ => { });
        app.World.Interface.Focus = app.World.Find("SearchField");
        app.World.Input.Add(new InputEvent(InputKind.Text) { Text = "dolap" });
        while (app.World.Find("OfferSearchPanel") is null)
            yield return null;
    }

    static IEnumerator Summary(App app)
    {
        yield return PlacedProductScreens.Open(
            app,
            [(Article.Armchair, 1, 0), (Article.Armchair, -1, 0), (Article.BaseCabinet80, -2.5f, 0)],
            scripts =>
            {
                Venmora.Designer.TouchControl.instance!.DeselectObject();
                scripts.Need<OfferSystem>().ShowOffer();
            }
        );
        while (!OfferSystem.instance!.Lines.Any())
            yield return null;
        OfferSystem.instance.LegacyShowOffer();
    }

    static IEnumerator Open(App app, Action<OfferSystem> then)
    {
        yield return Screens.Home(app);
        OutgoingMail.Current.Close();
        Venmora.Workspace.PanelHandler.Current!.OpenOfferSceneDirectly();
        while (app.World.SceneName != SceneNames.Offer)
            yield return null;
        yield return null;
        then(OfferSystem.instance!);
    }

    static IEnumerator OpenSaved(App app, Action<OfferSystem> then)
    {
        yield return Open(app, _ => { });
        var mine = QVSConnectionPool.Client.Get(QVS_URL.GET_MYPROPOSALLIST);
        yield return mine;
        var offer = OfferSystem.instance!;
        yield return offer.Run(offer.AddProposal(mine.Result<List<ProposalShortList>>()![0].Id));
        then(offer);
    }

    static IEnumerator Workspace(App app)
    {
        yield return Screens.Home(app);
        OutgoingMail.Current.Close();
        Venmora.Workspace.PanelHandler.Current!.OpenProjectPanel();
        var login = Venmora.Workspace.PanelHandler.Current.Need<Venmora.Workspace.LoginScript>();
        while (login.ProjectList.Count == 0)
            yield return null;
        login.SwitchProjectProposal();
        while (login.ProposalList.Count == 0)
            yield return null;
    }
}
