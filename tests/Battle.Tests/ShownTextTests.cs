/*
 * Checks how BattleViewConvertor fills the placeholders in texts, from the rows of a role at a
 * level, and how it marks numbers that a new level changes. The tests run under German culture,
 * where a number written with the current culture would show a decimal comma.
 */
using System.Globalization;
using Scripts.GUI;

namespace Battle.Tests;

/// <summary>What screens make of the texts of skills, cards and roles.</summary>
public sealed class ShownTextTests : IDisposable
{
    /// <summary>
    /// Field initialisers run before the constructor's body, so this is the culture found before
    /// the change; Dispose puts it back.
    /// </summary>
    private readonly CultureInfo before = CultureInfo.CurrentCulture;

    public ShownTextTests()
    {
        GameContent.Load();
        CultureInfo.CurrentCulture = new("de-DE");
    }

    public void Dispose() => CultureInfo.CurrentCulture = before;

    /// <summary>
    /// Sums inside [&amp; &amp;] are worked out after the variables are filled in: 1.5*7/3 = 3.5.
    /// An unknown var gives 0, while an unknown placeholder stays as written.
    /// </summary>
    [Theory]
    [InlineData("[%default%], [$default$]", "1, 1")]
    [InlineData("[%rolekey%] [%t->rolekey%] [%x->rolekey%]", "qi_ye foe [%x->rolekey%]")]
    [InlineData("每[%var:atk_dur%]秒[%var:atk_dmg_ratio%]倍", "每1.5秒1.9倍")]
    [InlineData("[%var:nothing%] [%nothing%] [%t->weight%]", "0 [%nothing%] 40")]
    [InlineData("伤害[&[%var:atk_dur%]*7/3&]点，[&-2&]", "伤害3.5点，-2")]
    [InlineData("[%custom_var:nobody#nothing%]", "【数据异常】")]
    [InlineData("", "")]
    public void Texts_of_roles_know_their_rows(string written, string shown) =>
        Assert.Equal(shown, BattleViewConvertor.ConvertRuntimeVarWithCalculate("qi_ye", "foe", 3, written));

    [Theory]
    [InlineData("[%default%] [$default$] [%t->default%]", "1 [$default$] [%t->default%]")]
    [InlineData("[%var:atk_dur%] [%maxhp%] [%dps%]", "异常显示atk_dur 异常显示maxhp [%dps%]")]
    public void Texts_of_skills_say_where_a_role_is_needed(string written, string shown) =>
        Assert.Equal(shown, BattleViewConvertor.ConvertSkillRuntimeVar(3, written));

    [Fact]
    public void A_journey_adds_to_what_a_role_is_able_to()
    {
        var plain = BattleViewConvertor.ConvertRuntimeVar("shi_pan", null, 3, "[%var:shield_rate%]");
        // Entries read name#amount; the one for another name must not count.
        var journey = new Journey { RoleCustomParameter = new Dictionary<string, List<string>> { ["shi_pan"] = ["other#9", "shield_rate#0.5"] } };
        var grown = BattleViewConvertor.ConvertRuntimeVar("shi_pan", null, 3, "[%var:shield_rate%]", journey);
        // The amount is added to the row's own value. German rules would read the point as a group
        // separator, hence the invariant parsing.
        Assert.Equal(0.5f, float.Parse(grown, CultureInfo.InvariantCulture) - float.Parse(plain, CultureInfo.InvariantCulture), 0.001f);
        journey.RoleCustomParameter["shi_pan"][1] = "shield_rate#much";
        Assert.Equal("【数据异常】", BattleViewConvertor.ConvertRuntimeVar("shi_pan", null, 3, "[%var:shield_rate%]", journey));
    }

    /// <summary>
    /// Numbers are compared by position, so only the second 10 is marked. If their count differs,
    /// the text stays unmarked.
    /// </summary>
    [Theory]
    [InlineData("造成10点", "造成12点", "造成10<color=#33ff33>[->12]</color>点")]
    [InlineData("10秒内10次", "10秒内12次", "10秒内10<color=#33ff33>[->12]</color>次")]
    [InlineData("造成10点", "造成12点2次", "造成10点")]
    public void A_new_level_shows_what_it_changes(string now, string next, string shown) =>
        Assert.Equal(shown, BattleViewConvertor.CompareAndMarkDifference(now, next));

    private sealed class Journey : IRoleCustomParameters
    {
        public IReadOnlyDictionary<string, List<string>> RoleCustomParameter { get; init; } = new Dictionary<string, List<string>>();
    }
}
