using Engine;
using Venmora.Backend;

namespace Venmora.Workspace;

public static partial class ProjectOperations
{
    /// <summary>Has a link for a new password mailed.</summary>
    public static HttpRequest ForgetPassword(string email) =>
        QVSConnectionPool.GenerateJsonRequest(QVS_URL.baseURL + QVS_URL.FORGOTPASSWORD, new ForgotPasswordDTO { Email = email }.ToJSON());
}
