using Engine;
using QinglanValley;

namespace Preview.Demos;

/// <summary>A question in a story, with its picture behind.</summary>
public sealed class Story : Demo
{
    public override void Build(World world)
    {
        UIManager.Instance.ShowWindow<AVGBackground>()!.Show("qinglan", 0.9f);
        UIManager.Instance.ShowWindow<SimpleDialogUI>()!.ShowSelect(
            "pei_jiujin", "<color=yellow>裴九斤</color>\n你背上那匣子，装的什么？轻成这样，走路都不响。", isLeft: true, ["不知道。", "收了钱，不能问。", "你掂掂。"]).Forget();
    }
}
