using Engine;
using Venmora.Backend;

namespace Venmora.Shell;

public static class FailedRequest
{
    /// <summary>Says what was not done, and why.</summary>
    public static string Failure(this HttpRequest request, string turkish, string english) =>
        $"{Texts.Of(turkish, english)} {request.Reason()}";

    /// <summary>A backend that refuses tells why, and only where nobody has answered it is the connection.</summary>
    public static string Reason(this HttpRequest request) =>
        request.NotReached() || request.RefusalText() is not { Length: > 0 } why ? Advice(!request.NotReached()) : why;

    /// <summary>What helps when nothing came, or nothing of use.</summary>
    public static string Advice(bool reached) =>
        reached
            ? Texts.Of("Sunucuda bir sorun var. Biraz sonra yeniden deneyin.", "The server has a problem. Try again in a while.")
            : Texts.Of("Bağlantınızı kontrol edip yeniden deneyin.", "Check your connection and try again.");
}
