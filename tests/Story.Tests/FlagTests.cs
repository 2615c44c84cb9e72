namespace Story.Tests;

public sealed class FlagTests : IDisposable
{
    private readonly World world = new();
    private readonly K7GameChapterAsset chapter = new() { ChapterFlags = new(), ChapterScenes = [] };

    public FlagTests()
    {
        GameChapterConfig.Instance.currentChapter = chapter;
        ((Asset)chapter).Name = "first";
        FlagOption.RefreshCache();
    }

    public void Dispose()
    {
        GameChapterConfig.Instance.currentChapter = null;
        world.Dispose();
    }

    [Theory]
    [InlineData(null, FlagJudgeType.CONTAINS, 0, false)]
    [InlineData(null, FlagJudgeType.NOT_CONTAINS, 0, true)]
    [InlineData(null, FlagJudgeType.GREATER_EQUAL, 0, false)]
    [InlineData(5, FlagJudgeType.GREATER_EQUAL, 5, true)]
    [InlineData(5, FlagJudgeType.GREATER, 5, false)]
    [InlineData(5, FlagJudgeType.LESS_EQUAL, 4, false)]
    [InlineData(5, FlagJudgeType.EQUAL, 5, true)]
    public void A_flag_that_is_not_there_has_no_value(int? value, FlagJudgeType judge, int than, bool holds)
    {
        var flag = new FlagOption { m_SetType = "Chapter", m_Group = "door", m_StoryFLag = "knocks" };
        if (value is { } known)
            flag.Operate(FLagOPType.SET_FLAG, known);
        Assert.Equal(holds, flag.Judge(judge, than));
    }

    [Fact]
    public void Flags_are_counted_apart_for_each_chapter_and_forgotten_for_the_next_player()
    {
        var flag = new FlagOption { m_SetType = "Chapter", m_Group = "door", m_StoryFLag = "knocks" };
        flag.Operate(FLagOPType.DECREMENT, 3);
        Assert.True(flag.Judge(FlagJudgeType.EQUAL, -3));
        ((Asset)chapter).Name = "second";
        Assert.False(flag.Contains());
        ((Asset)chapter).Name = "first";
        flag.AddFlag();
        Assert.True(flag.Judge(FlagJudgeType.EQUAL, 0));
        GameChapterConfig.Instance.ForgetFlags();
        Assert.False(flag.Contains());
    }

    [Fact]
    public void One_step_may_change_several_flags()
    {
        K7NodeSetFlag.StoryFlagOption Add(string name) => new() { m_SetType = "Chapter", m_Group = "door", m_StoryFLag = name, m_Operate = (int)FLagOPType.SET_FLAG, m_Value = 2 };
        new K7NodeSetFlag { m_NodeType = FlagCount.Several, m_MultiFlags = [Add("knocks"), Add("keys")] }.DoExecute();
        Assert.All(["knocks", "keys"], name => Assert.True(new FlagOption { m_SetType = "Chapter", m_Group = "door", m_StoryFLag = name }.Judge(FlagJudgeType.EQUAL, 2)));
    }

    [Theory]
    [InlineData("", true)]
    [InlineData("|", false)]
    [InlineData("3[>]2&[%true%]", true)]
    [InlineData("[%false%]|1[=]1.0000001", true)]
    [InlineData("abc[>]abd", false)]
    [InlineData("abc[!=]abd", true)]
    [InlineData("a[<]b[>]c", false)]
    public void Conditions_hold_when_one_group_does(string condition, bool holds) => Assert.Equal(holds, StoryConvertor.CheckCondition(condition));

    [Theory]
    [InlineData("calm", """
        "calm" == 'calm'
        """)]
    [InlineData("""a"b\c""", """
        "a\"b\\c" == 'calm'
        """)]
    [InlineData("平静\n1", """
        "平静\0101" == 'calm'
        """)]
    public void Whatever_the_story_remembers_is_one_text_in_an_expression(string value, string expression) =>
        Assert.Equal(expression, new K7NodeIf { m_Field = "mood", m_Express = "mood == 'calm'" }.Express(value));

    [Fact]
    public void Variables_without_a_value_stay()
    {
        var data = FakeRuntimeData.Instance;
        data.Flags["name"] = "[$flag:hp$]";
        Assert.Equal("HP 0 [$flag:hp$] [$TODO$] [$plain$]", StoryConvertor.ConvertStoryVarStr(data, null, "HP [$flag:hp$] [$flag:name$] [$TODO$] [$plain$]"));
    }
}
