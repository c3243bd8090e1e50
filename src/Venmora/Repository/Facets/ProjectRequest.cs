using System.Collections;
using Engine;
using Venmora.Backend;

namespace Venmora;

/// <summary>Asks the backend for a project with its rooms and their designs.</summary>
sealed class ProjectRequest(int id)
{
    public HttpRequest Request { get; } = QVSConnectionPool.Client.Get(QVS_URL.GET_PROJECT_BY_ID, $"?Id={id}");

    /// <summary>Absent until it is read, and after a failure.</summary>
    public Project? Found { get; private set; }

    public IEnumerator Read()
    {
        yield return Request;
        // It holds all that stands in the rooms.
        var reading = Task.Run(Request.Result<Project>);
        yield return reading;
        Found = reading.Result;
    }
}
