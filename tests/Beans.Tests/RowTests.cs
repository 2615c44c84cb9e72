/*
 * Tests what single row objects work out from their own fields, with rows built in code and no
 * table loaded. The fields are mostly text as authors write it, and the expected values show how
 * it is parsed, where limits lie and what stands in for unusable input.
 */
namespace Beans.Tests;

public class RowTests
{
    [Fact]
    public void Curves_and_what_is_read_from_a_role()
    {
        // Levels count from 1 to the number of values, and beyond either end the result is 0.
        // InitBind parses the text, so it comes before GetVal and is where a bad value throws.
        var curve = new BattleLevelFactorBean { Key = "生命A", Val = "100|120.9|150" };
        curve.InitBind();
        Assert.Equal((100f, 150f, 0f, 0f), (curve.GetVal(1), curve.GetVal(3), curve.GetVal(4), curve.GetVal(0)));
        Assert.Throws<FormatException>(new BattleLevelFactorBean { Val = "1|x" }.InitBind);

        var role = new BattleRoleBean { MaxHp = "5000", AtkDur = "1.2", AtkBlock = "0.3", AtkCombo = "3", MoveSpeed = "3.2" };
        Assert.Equal((5000, 0.5f, "中+"), (role.GetMaxHp(7), role.GetAtkDmgRatio(), role.GetMoveSpeedLevel()));
        Assert.Equal("无法移动", new BattleRoleBean { MoveSpeed = "0.5" }.GetMoveSpeedLevel());
    }

    [Fact]
    public void Enemies_of_a_floor()
    {
        var floor = new InfiniteFloorBean
        {
            CustomEnemy = [new() { Name = "boss", RoleLevel = "9" }],
            BasicEnemy = "a\nb",
            EnemyCardLevel = 4,
            EnemyHpFactor = 1.5,
        };
        Assert.Equal(["boss（9级）", "a（4级）", "b（4级）"], floor.GetBattleKeys().Select(enemy => enemy.ToString()));
        Assert.Equal("1.5000", floor.GetBattleKeys()[1].HpLevel);
        // A special enemy takes the place of the basic ones, while the custom enemy stays in
        // front.
        floor.SpecialEnemy = "c";
        Assert.Equal(["boss", "c"], floor.GetBattleKeys().Select(enemy => enemy.Name));
    }

    [Fact]
    public void Arguments_of_an_effect()
    {
        // Arguments count from 0. As whole numbers, .5 and 2.9 are cut to 0 and 2, and -3 gives 0;
        // text that is no number, or an index past the end, gives 0 too.
        var effect = new TriggerDelegate("hp", "1#.5#abc#-3#2.9");
        Assert.Equal((0, 0.5, 0, 2), (effect.GetParamInt(1), effect.GetParamDouble(1), effect.GetParamInt(3), effect.GetParamInt(4)));
        Assert.Equal((0, 0), (effect.GetParamDouble(2), effect.GetParamDouble(9)));
        Assert.Empty(new TriggerDelegate("hp", null).Argvs);

        var sum = new TriggerDelegate("hp", "5#0.1");
        // Merging needs the same name and equally many arguments. A refused merge changes nothing,
        // so the sums are 5 + 10 and 0.1 + 0.2.
        Assert.False(sum.Merge(new("dps", "1#1")) || sum.Merge(new("hp", "1")));
        Assert.True(sum.Merge(new("hp", "10#0.2")));
        Assert.Equal("15#0.3", sum.ArgvsString);
    }

    [Fact]
    public void Stages_of_an_achievement()
    {
        var achievement = new Achievement
        {
            desc = "打赢{k}场", complete_desc = "都赢了", first_condition = 10, second_condition = 50, third_condition = 100,
        };
        // A stage is reached at its number exactly: 10 is already One.
        Assert.Equal(
            [AchievementStatus.Zero, AchievementStatus.One, AchievementStatus.Second, AchievementStatus.Third],
            ((int[])[0, 10, 99, 100]).Select(achievement.GetStatus));
        // The text names the next goal, 100 for someone at 60, and progress stops at the last
        // goal, so 150 shows as 100/100.
        Assert.Equal(("打赢100场。", "都赢了", "100/100", "5/10"),
            (achievement.GetDesc(60), achievement.GetDesc(100), achievement.GetProgress(150), achievement.GetProgress(5)));
        // Two decimals, rounded: 12345678 / 1000000 gives 12.35. Below 1000 the number stays as it
        // is.
        Assert.Equal(
            ["999", "1.00千", "1.23万", "12.35百万", "12.35千万"],
            ((int[])[999, 1000, 12345, 12345678, 123456789]).Select(Achievement.ToFormatIntStr));
    }
}
