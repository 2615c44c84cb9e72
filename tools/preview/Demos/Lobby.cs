using Engine;
using QinglanValley;

namespace Preview.Demos;

public sealed class Lobby : PlayerDemo
{
    public override void Build(World world) => UIManager.Instance.ShowWindow<MainPanel>();
}
