namespace K7.BattleGUI.Tests;

public sealed class SampleBattleTests : BattleStage
{
    [Fact]
    public void The_battle_screen_opens_and_runs_without_complaint()
    {
        SampleBattle.Show(World);
        Step(4);
        Assert.Empty(Errors);
        Assert.All(World.Scenes.All<BattleRoleView>(), view =>
        {
            var screen = Camera.Main!.ToScreen(view.Transform.Position);
            Assert.True(new Rect(0, 0, World.Screen.Width, World.Screen.Height).Contains(screen), $"{view.Name} stands outside the screen");
        });
    }
}
