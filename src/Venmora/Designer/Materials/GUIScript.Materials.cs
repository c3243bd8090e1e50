using Venmora.Offers;

namespace Venmora.Designer;

public sealed partial class GUIScript
{
    public required TexturesOnMyObjectScript Textures { get; init; }

    public void OpenObjectsTexturesPanel() => Textures.Open();
    public void CloseObjectsTexturesPanel() => Textures.Close();

    public void SendMail() => Textures.Send();

    public void SendMailOffer()
    {
        var (lines, total, number) = Need<OfferSystem>().Shown;
        OutgoingMail.Current.WriteOffer(lines, total, number);
    }

    public void CloseMailSendReportPanel() => OutgoingMail.Current.Close();
    public void CloseMailSendReportPanelOffer() => OutgoingMail.Current.Close();
}
