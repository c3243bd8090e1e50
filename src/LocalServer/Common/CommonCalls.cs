using LocalServer.Accounts;
using LocalServer.Http;
using LocalServer.Outbox;
using Newtonsoft.Json.Linq;

namespace LocalServer.Common;

static class CommonCalls
{
    record Sms(string? PhoneNumber, string? Smstext);

    record Trade(int Id, string Turkish, string English);

    static readonly Trade[] trades =
    [
        new(1, "Ev sahibi", "Home owner"),
        new(2, "Mimar", "Architect"),
        new(3, "İç mimar", "Interior designer"),
        new(4, "Marangoz, mobilyacı", "Joiner, furniture maker"),
        new(5, "Müteahhit", "Builder"),
        new(6, "Bayi", "Dealer"),
    ];

    public static void Map(Api api, Func<string> address)
    {
        api.GetOpen("/api/common/CustomerTypes", call =>
        {
            var turkish = call.Text("lang").Equals("TR", StringComparison.OrdinalIgnoreCase);
            return trades.Select(trade => new { trade.Id, Name = turkish ? trade.Turkish : trade.English });
        });
        api.Post<Sms>("/api/common/sendsms", (call, sms) =>
        {
            // Without a mail box there is no other way to a first password.
            var way = People.NewByPhone(call.Store, sms.PhoneNumber) is { } person
                ? " " + PasswordPage.LinkFor(call.Store, address(), person.Id, isFirst: true)
                : "";
            Post.Keep(call.Store, sms.PhoneNumber ?? "", sms.Smstext + way);
            return "True";
        });
        // Guests are counted too; refused entries would be sent again every second.
        api.PostOpen<JRaw>("/api/Account/LogAccountActivity", (call, entries) => LogEntry.Keep(call, "account", entries));
        api.PostOpen<JRaw>("/api/Catalog/LogProductDisplay", (call, entries) => LogEntry.Keep(call, "product", entries));
    }
}
