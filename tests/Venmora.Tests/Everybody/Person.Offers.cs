using Engine;
using Venmora.Backend;
using Venmora.Offers;
using Venmora.Shell;
using Venmora.Tests.Workspace;
using Venmora.Workspace;

namespace Venmora.Tests.Everybody;

// Offers of what stands in a room.
public sealed partial class Person
{
    /// <summary>The last offer that he was told is saved on this device.</summary>
    public int LastOffer { get; private set; }

    /// <summary>For whom it is, and what it says.</summary>
    public string OfferText { get; private set; } = "";

    static string Read(OfferSystem offer) =>
        $"{offer.Customer?.Email}: {string.Join(", ", offer.Lines.Select(line => $"{line.Quantity} {line.Code} {line.TotalPrice:0.##}").Order())}";

    bool Note(OfferSystem offer)
    {
        if (offer.IsSaved)
            (LastOffer, OfferText) = (offer.ProposalID, Read(offer));
        return offer.IsSaved;
    }

    /// <summary>An offer of what stands in the room. Where the design has no project on the server it becomes one of that customer.</summary>
    public string[] Offer(string title, string name, string mail)
    {
        (project, others) = ((title, name, mail), server.Faults.Held);
        var offer = OfferSystem.instance!;
        offer.ShowOffer();
        Until(() => Network.UnderWay == 0);
        Visitor.Frames(5);
        offer.SaveOffer();
        Visitor.Frames(5);
        var result = Follow();
        Until(() => !Visitor.Sees("Teklif kaydediliyor"));
        var isSaved = Note(offer);
        offer.CloseOfferPanel();
        Visitor.Frames(3);
        return [.. result, isSaved ? "Offer" : "No offer"];
    }

    /// <summary>He looks at the list of his offers.</summary>
    public void ReadOffers()
    {
        Pages.OpenProjectPanel();
        Rest();
        Login.SwitchProjectProposal();
        Visitor.Frames(3);
        Rest();
    }

    /// <summary>What an offer in his list says; nothing where it is not there.</summary>
    public string ReadOffer(int id)
    {
        ReadOffers();
        if (Login.ProposalList.Find(card => card.Get<ProposalCard>()!.SearchedTexts.Contains($"{id}")) is not { } card)
            return "";
        user.World.Interface.Click(card);
        var offer = OpenOffer();
        var text = Read(offer);
        CloseOffer(offer);
        return text;
    }

    OfferSystem OpenOffer()
    {
        Until(() => user.World.SceneName == SceneNames.Offer);
        var offer = OfferSystem.instance!;
        Until(() => offer.Lines.Any() || Visitor.Sees("açılamadı"));
        Visitor.Frames(5);
        return offer;
    }

    void CloseOffer(OfferSystem offer)
    {
        offer.CloseOfferPanel();
        Until(() => user.World.SceneName == SceneNames.Workspace);
        Visitor.Frames(3);
    }

    /// <summary>Makes the last offer that was saved here one for somebody else.</summary>
    public bool OfferTo(string name, string mail)
    {
        Pages.OpenProposal(LastOffer);
        var offer = OpenOffer();
        var isSaved = offer.Lines.Any() && Readdress(offer, name, mail) && Note(offer);
        CloseOffer(offer);
        return isSaved;
    }

    bool Readdress(OfferSystem offer, string name, string mail)
    {
        (project, others) = (("", name, mail), server.Faults.Held);
        offer.OpenCreateCustomerPanel();
        Visitor.Frames(3);
        Fill("Firstname", name.Split(' ')[0]);
        Fill("Lastname", name.Split(' ')[^1]);
        Fill("MailAddress", mail);
        Fill("PhoneNumber", "");
        Press("Seç");
        Until(() => offer.Customer?.Email == mail);
        offer.SaveOffer();
        Visitor.Frames(3);
        // Each save makes a new one. For the same customer there is nothing to save.
        bool IsMade() => offer.ProposalID != LastOffer || Visitor.Sees("Teklif kaydedildi") || Visitor.Sees("oluşturulamadı");
        Until(() => Answer() || IsMade());
        Until(IsMade);
        return offer.IsSaved;
    }
}
