/*
 * Follows a scanned project code from the camera to the selected project, with an unknown code and
 * an unreadable list on the way.
 */
using Engine;
using LocalServer.Http;

namespace Venmora.Tests.Workspace;

public sealed class ProjectCodeTests(DemoServer demo) : IClassFixture<DemoServer>
{
    [Fact]
    public void A_scanned_code_opens_its_project_and_an_unknown_one_is_told()
    {
        using var visitor = new Visitor(demo);
        var seen = CodeBeforeCamera.Make();
        visitor.OpenHome();
        visitor.Click("QR ile aç");
        seen.Show("https://example.com/nothing");
        visitor.Until(() => visitor.Sees("Bu kodla bir projeniz yok"));
        // With an unreadable list the user must hear that the projects were not reached, not that
        // he has none with this code.
        demo.Server.Faults.Add(new Fault("ListSummary", FaultKind.Nonsense));
        visitor.Click("Yeniden okut");
        seen.Show("VN-00001");
        visitor.Until(() => visitor.Sees("Projelere ulaşılamadı"));
        demo.Server.Faults.Clear();
        visitor.Click("Yeniden okut");
        // The code is found inside an address, in lower case and with a query behind it.
        seen.Show("https://example.com/p/vn-00001?x=1");
        visitor.Until(() => Repository.Current.SelectedProject?.ProjectCode == "VN-00001");
        Assert.False(Device.Current.Scanner.Active);
        Assert.Null(visitor.World.Find("QRCodeCanvas"));
    }
}
