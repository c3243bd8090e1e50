using System.Net;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using LocalServer;
using LocalServer.Http;
using LocalServer.Packing;
using LocalServer.Projector;

const string help = """
    The local server of Venmora: both backends, the content and a mail catcher.

      --data FOLDER      where everything is kept
      --port N           default 5080; 0 takes a free port
      --mail-port N      default 5025; for mails, on this machine only
      --address IP       default 127.0.0.1
      --reset            brings the demo back, also when the data is damaged
      --fail PATH        addresses that contain PATH fail
      --late PATH        … answer after five seconds
      --nonsense PATH    … answer with a text that means nothing

      --projector        is a showroom's PC instead, and writes the name of each product that
                         it is to show; it listens at --address
    """;

if (args.Contains("--help"))
{
    Console.WriteLine(help);
    return 0;
}
var isProjector = args.Contains("--projector");
var options = new ServerOptions
{
    DataFolder = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData), "Venmora", "server"),
    Port = 5080,
    MailPort = 5025,
};
try
{
    for (var index = 0; index < args.Length; index++)
    {
        string Value() => ++index < args.Length ? args[index] : throw new FormatException($"{args[^1]} needs a value.");
        options = args[index] switch
        {
            "--data" => options with { DataFolder = Value() },
            "--port" => options with { Port = Port(Value()) },
            "--mail-port" => options with { MailPort = Port(Value()) },
            "--address" => options with { Address = IPAddress.Parse(Value()) },
            "--reset" => options with { Reset = true },
            "--projector" => options,
            "--fail" => options with { Faults = [.. options.Faults, new Fault(Value(), FaultKind.Fails)] },
            "--late" => options with { Faults = [.. options.Faults, new Fault(Value(), FaultKind.Late, Delay: TimeSpan.FromSeconds(5))] },
            "--nonsense" => options with { Faults = [.. options.Faults, new Fault(Value(), FaultKind.Nonsense)] },
            _ => throw new FormatException($"{args[index]} is not known."),
        };
    }
}
catch (FormatException error)
{
    Console.Error.WriteLine($"{error.Message}\n\n{help}");
    return 2;
}

using var running = Start();
if (running is null)
    return 1;
using var stop = new ManualResetEventSlim();
void Stop(PosixSignalContext signal)
{
    signal.Cancel = true;
    stop.Set();
}
using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, Stop);
using var terminate = PosixSignalRegistration.Create(PosixSignal.SIGTERM, Stop);

if (running is not Server server)
{
    stop.Wait();
    return 0;
}
Console.WriteLine(
    $"""
    Venmora's server is running at {server.Address}
    Mails and text messages: {server.Address}/outbox (mail port {server.MailPort})
    Sign in as {string.Join(" or ", Server.DemoAccounts.Select(account => $"{account.User} ({account.Password})"))}
    """
);
_ = PrepareContent(server);
stop.Wait();
return 0;

static int Port(string text) => ushort.TryParse(text, out var port) ? port : throw new FormatException($"\"{text}\" is no port.");

IDisposable? Start()
{
    try
    {
        return isProjector ? StartProjector() : Server.Start(options);
    }
    catch (Exception error)
        when (error is InvalidDataException or InvalidOperationException or IOException or SocketException or UnauthorizedAccessException)
    {
        Console.Error.WriteLine(error.Message);
        return null;
    }
}

ShowroomPc StartProjector()
{
    var names = new ProductNames(options.ContentFolder);
    var projector = new ShowroomPc(options.Address, code => Console.WriteLine(names.Tell(code)));
    Console.WriteLine($"The projector waits for products at {projector.Address.Address}.");
    return projector;
}

// Everything can be asked for at once, but the first to ask for a model would wait for it.
static async Task PrepareContent(Server server)
{
    var shown = 0;
    try
    {
        await server.Packages.PackAllAsync(
            new Steps(part =>
            {
                var tenth = (int)(part * 10);
                if (Interlocked.Exchange(ref shown, Math.Max(shown, tenth)) < tenth)
                    Console.WriteLine($"Models and materials: {tenth * 10} %");
            })
        );
    }
    catch (PackingException error)
    {
        Console.Error.WriteLine(error.Message);
    }
}

sealed class Steps(Action<float> show) : IProgress<float>
{
    public void Report(float value) => show(value);
}
