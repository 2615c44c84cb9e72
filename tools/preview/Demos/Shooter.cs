using Engine;
using KXFrameWork.Basalt;
using KXFrameWork.Demo.Lumo.Client;
using KXFrameWork.RoomService;
using RoomPeer;
using SelfTests.Lumo;

namespace Preview.Demos;

/// <summary>Three players of the shooter in a room of this machine. Two walk by themselves.</summary>
public sealed class Shooter : PlayerDemo
{
    private readonly RoomServer server = new(new LumoRoom());

    public override void Build(World world)
    {
        KXFrameWork.Rpc.Impl.Utils.DisableCompact = true;
        BasaltClientConfig.TheRoom = new() { RoomEndPoint = RoomEndPoint.FromIPPortKey($"127.0.0.1:{server.EndPoint.Port}:0") };
        _ = world.Scenes.Load(StartLumoBehaviour.MainScene).Result;
        var game = world.Scenes.Only<LumoBehaviour>()!;
        game.SpawnClientTest(2);
        game.autoRunToggle.IsOn = true;
    }
}
