using System.Security.Cryptography;
using System.Text;
using Engine;
using Newtonsoft.Json;
using Venmora.Backend;
using Venmora.Shell;

namespace Venmora;

/// <summary>
/// Whose the projects on this device are: an account, and the server that numbers them. The number of a project, a room or a design means
/// something only there.
/// </summary>
public sealed record Keeper(string Account, string Server)
{
    const string OwnServer = "OwnServer";

    /// <summary>Who is signed in, or would be if the server could be reached.</summary>
    public static Keeper Present => new(SalesAccount.Name, DataFolder.Current.Values.GetText(OwnServer, QVS_URL.baseURL));

    /// <summary>Guests keep nothing here, and see nothing of others.</summary>
    [JsonIgnore]
    public bool IsNobody => Account.Length == 0;

    /// <summary>
    /// The program's own server is known by a mark of its data: its address can change from start to start. Absent: the projects are on
    /// another one.
    /// </summary>
    internal static void KnowOwnServer(string? mark)
    {
        if (mark is null)
            DataFolder.Current.Values.Delete(OwnServer);
        else
            DataFolder.Current.Values.Set(OwnServer, $"own {mark}");
    }

    /// <summary>A small number from 1, seldom the same for two servers. A damaged file may name none.</summary>
    internal int ServerMark(int most) => 1 + SHA256.HashData(Encoding.UTF8.GetBytes($"{Server}"))[0] % most;

    /// <summary>Another number than any that others give, for what lies beside theirs.</summary>
    internal ulong Own(int number) => BitConverter.ToUInt64(SHA256.HashData(Encoding.UTF8.GetBytes($"{Account}\n{Server}\n{number}")));
}
