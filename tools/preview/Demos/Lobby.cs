using Engine;
using K7.ServerAPI;
using QinglanValley;

namespace Preview;

/// <summary>The lobby of somebody who knows its story.</summary>
public sealed class Lobby : PlayerDemo
{
    public override void Build(World world)
    {
        world.Complete(GameHostApiCtrl.Current!.SetKeyValues("hint_lobby", "1"));
        UIManager.Instance.ShowWindow<MainPanel>();
    }
}
