using Engine;
using Venmora.Shell;

var world = new World();
using var window = new Window("Venmora", 1440, 900);
using var loop = new Loop(world, window);
world.DeclareScene(ComponentSheet.SceneName, ComponentSheet.Make);
world.OpenScene(ComponentSheet.SceneName);
loop.Run();
