using Venmora.Offers;

namespace Venmora.Designer;

public sealed partial class GUIScript
{
    public required TexturesOnMyObjectScript Textures { get; init; }

    /// <summary>What the offer shows now; its editor puts it here.</summary>
    public Func<(IReadOnlyList<Offer> Lines, string Total, string Number)> ShownOffer { get; set; } = () => ([], "", "");

    public void OpenObjectsTexturesPanel() => Textures.Open();
    public void CloseObjectsTexturesPanel() => Textures.Close();

    public void SendMail() => Textures.Send();

    public void SendMailOffer()
    {
        var (lines, total, number) = ShownOffer();
        OutgoingMail.Current.WriteOffer(lines, total, number);
    }

    public void CloseMailSendReportPanel() => OutgoingMail.Current.Close();
    public void CloseMailSendReportPanelOffer() => OutgoingMail.Current.Close();
}
