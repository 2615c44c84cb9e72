using KXFrameWork.ConfigTable;
using KXFrameWork.ConfigTable.AppSupport;
using KXFrameWork.Reflection;
using KXProtoBuf;

namespace Accessors.Tests;

public class RowTests
{
    private static readonly SerHelper samples = new(new ConfigTableSerHelperArgs());

    private readonly CTProtoBufBoost_AutoGen accessors = new();
    private readonly CTProtoBufTools boosted;
    private readonly CTProtoBufTools reflected = Tools(null);

    public RowTests() => boosted = Tools(accessors);

    public static TheoryData<Type> Rows =>
        [.. KnowBaseBeanTypesImpl.Instance.GetBaseBeanAllTypesStrictlyOrdered().Where(static one => !one.IsAbstract)];

    [Theory]
    [MemberData(nameof(Rows))]
    public void Come_back_as_they_went_with_and_without_accessors(Type type)
    {
        var bytes = reflected.Serialize(samples.DeepCreate(type)!);

        Assert.NotEmpty(bytes);
        Assert.Equal(bytes, boosted.Serialize(reflected.Deserialize(bytes, type)!));
        Assert.Equal(bytes, reflected.Serialize(boosted.Deserialize(bytes, type)!));
        Assert.DoesNotContain(" Set[0]", accessors.Usage, StringComparison.Ordinal);
    }

    private static CTProtoBufTools Tools(CTProtoBufBoost_AutoGen? accessors)
    {
        var context = new CTContext("accessors", ContainerImpl.CreateContainer("accessors"), new("accessors"), enableSubBeanIndex: false);
        context.PBTools.ResetEx(KnowBaseBeanTypesImpl.Instance.GetBaseBeanAllTypesStrictlyOrdered(), disableHotFix: true, accessors, null);
        return context.PBTools;
    }
}
