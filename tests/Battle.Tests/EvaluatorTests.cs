/*
 * Checks three ways of reading text: Evaluator.Eval reckons one formula,
 * BattleConvertor.CalculateFields does so for marked fields inside a longer text, and
 * CheckCondition judges comparisons.
 */
namespace Battle.Tests;

public class EvaluatorTests
{
    /// <summary>
    /// Powers group from the left, (2^3)^2 = 64. Dividing by zero gives back the dividend, 5. A
    /// comma between digits is skipped in 1,200 but parts the arguments of a function.
    /// </summary>
    [Theory]
    [InlineData("1+2*3", 7)]
    [InlineData("(1+2)*3", 9)]
    [InlineData("-5+2", -3)]
    [InlineData("2*-3", -6)]
    [InlineData("2-(-3)", 5)]
    [InlineData("5/0", 5)]
    [InlineData("7%4", 3)]
    [InlineData("2^3^2", 64)]
    [InlineData("1.5E-05*2", 3e-05)]
    [InlineData("1,200+1", 1201)]
    [InlineData("@max(3,1+6)", 7)]
    [InlineData("@min(3,7)", 3)]
    [InlineData("@round(2.5)", 2)]
    [InlineData("@floor(-1.5)", -2)]
    [InlineData("@condition(1[<]2)", 1)]
    public void A_formula_has_a_value(string formula, double value) => Assert.Equal(value, Evaluator.Eval(formula)!.Value, 9);

    [Theory]
    [InlineData("abc")]
    [InlineData("@max(3)")]
    [InlineData(" ")]
    public void There_may_be_nothing_to_reckon(string formula) => Assert.Null(Evaluator.Eval(formula));

    /// <summary>
    /// A field comes out with at most two decimals here, 2/3 as 0.67. One without a value becomes
    /// 0, and one that isn't closed stays as it was.
    /// </summary>
    [Theory]
    [InlineData("{Val: [&10/4&], Dur: [&2/3&]}", "{Val: 2.5, Dur: 0.67}")]
    [InlineData("[&abc&]", "0")]
    [InlineData("[&1", "[&1")]
    public void Fields_are_reckoned_in_place(string text, string reckoned) => Assert.Equal(reckoned, BattleConvertor.CalculateFields(text));

    /// <summary>
    /// Numbers a ten-millionth apart count as equal. A chain of comparisons doesn't hold, even
    /// where each link would.
    /// </summary>
    [Theory]
    [InlineData("", true)]
    [InlineData("1[<]2&3[>]4", false)]
    [InlineData("1[<]2&3[>]4|[%true%]", true)]
    [InlineData("[%false%]&[%true%]", false)]
    [InlineData("a[=]a", true)]
    [InlineData("a[>]b", false)]
    [InlineData("a[!=]b", true)]
    [InlineData("2[=]2.0000001", true)]
    [InlineData("2[>=]2&2[=<]2", true)]
    [InlineData("1[<]2[<]3", false)]
    [InlineData("nonsense", false)]
    public void A_condition_holds_or_not(string condition, bool holds) => Assert.Equal(holds, BattleConvertor.CheckCondition(condition));
}
