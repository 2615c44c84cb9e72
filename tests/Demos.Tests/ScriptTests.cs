/*
 * Runs the demo scripts on scene objects in a stepped world and judges them by their log lines or
 * by the panels they open.
 */
using KXFrameWork.Common.Test;
using KXFrameWork.Demo.Scripts;
using KXUI.Demo;

namespace Demos.Tests;

public sealed class ScriptTests : DemoWorld
{
    [Fact]
    public void Routines_take_turns()
    {
        new SceneObject("test").Add<AsycUpdateTest>();

        // The count is checked between frames and must be met exactly, so the counts below
        // describe the moment of the sixtieth line.
        Until(() => Lines.Count(static line => line.StartsWith("Update_A()", StringComparison.Ordinal)) == 60);

        // Lines are grouped by their text up to the first closing bracket, so whatever follows the
        // method name does not matter. Sorting by count gives the groups a fixed order.
        Assert.Equal([("Start()", 1), ("Start_A()", 5), ("Update()", 6), ("Update_A()", 60)],
            Lines.Where(static line => line.StartsWith("Start", StringComparison.Ordinal) || line.StartsWith("Update", StringComparison.Ordinal))
                .CountBy(static line => line[..(line.IndexOf(')') + 1)])
                .Select(static one => (one.Key, one.Value)).OrderBy(static one => one.Value));
    }

    [Fact]
    public void Routines_end_with_the_one_around_them()
    {
        Solo<IKXUtilsLog, KXUtilsKXLogImpl>.Bind();
        var host = new SceneObject("test").Add<AsycUpdateTest>();
        host.Enabled = false;
        new KXCoroutineBundlerFixture().DoWork(host);

        Until(() => Lines.Contains("乙"));
        // Two more seconds of world time give a routine that outlived its parent the chance to log
        // something. "乙" must still be the last of these marks.
        var end = World.Time.Now + 2;
        Until(() => World.Time.Now > end);

        Assert.Equal("乙", Lines.Last(static line => line is "甲" or "乙" or "丙" or "AAA" or "BBB" or "CCC"));
        Assert.Equal(10, Lines.Count(static line => line.StartsWith("C ", StringComparison.Ordinal)));
    }

    [Fact]
    public void Two_panels_stay_and_one_has_buttons()
    {
        var demo = Canvas.Create("demo").Owner.Add<KXUIDemo>();

        // Waiting for three panels first keeps the wait for two from ending while they are still
        // opening.
        Until(() => demo.Panels.Count() == 3);
        Until(() => demo.Panels.Count() == 2);

        var sidebar = World.Scenes.First<DemoWidgetSidebar>()!;
        Assert.Equal(3, sidebar.GetItemCount());
        sidebar.SetItemDot(1, true);
        // With three items, a dot for 1 and one for 3 must both be accepted without an exception.
        sidebar.SetItemDot(3, true);
        Assert.Equal("抽签", sidebar.Transform.Children[^2].Owner.Find("Text")!.Get<Label>()!.Text);
        Assert.Throws<ArgumentException>(() =>
            new SceneObject("bar", demo.Transform).Add<DemoWidgetSidebar>().Init(Enumerable.Repeat(new SideBarWidgetSelectItem("", null), 7).ToList(), WidgetType.Button));
    }
}
