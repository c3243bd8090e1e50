using Engine;
using Venmora.Backend;

namespace Venmora;

/// <summary>Asks the backend for a project with its rooms and their designs.</summary>
sealed class ProjectRequest(int id)
{
    public HttpRequest Request { get; } = QVSConnectionPool.Client.Get(QVS_URL.GET_PROJECT_BY_ID, $"?Id={id}");

    /// <summary>Nothing after a failure.</summary>
    public async Steps<Project?> Read()
    {
        await Request;
        // It holds all that stands in the rooms.
        return await Task.Run(Request.Result<Project>).InFrame();
    }
}
