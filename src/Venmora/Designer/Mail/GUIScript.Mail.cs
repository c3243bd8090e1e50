using Venmora.Offers;

namespace Venmora.Designer;

public sealed partial class GUIScript
{
    /// <summary>What is shown of the selected product's textures and of the offer; the panels that show it put it here.</summary>
    public Func<IReadOnlyList<MailedTexture>> ShownTextures { get; set; } = () => [];
    public Func<(IReadOnlyList<Offer> Lines, string Total, string Number)> ShownOffer { get; set; } = () => ([], "", "");

    public void SendMail() => OutgoingMail.Current.WriteTextures(ShownTextures());

    public void SendMailOffer()
    {
        var (lines, total, number) = ShownOffer();
        OutgoingMail.Current.WriteOffer(lines, total, number);
    }

    public void CloseMailSendReportPanel() => OutgoingMail.Current.Close();
    public void CloseMailSendReportPanelOffer() => OutgoingMail.Current.Close();
}
