using KXFrameWork.Reflection;
using KXProtoBuf;

namespace Accessors.Tests;

public class RegistryTests
{
    /// <summary>
    /// Peers, stored files and readers of logs know these types, members and boxes. New ones needn't be listed, but a new struct
    /// shifts the numbers of the boxes behind it. A member without a getter, such as a number, has a minus.
    /// </summary>
    [Theory]
    [InlineData(typeof(DefaultProtoBufBoost_AutoGen), "Messages.txt")]
    [InlineData(typeof(CTProtoBufBoost_AutoGen), "Rows.txt")]
    public void What_others_know_stays(Type accessors, string file)
    {
        var booster = new Booster();
        ((IDefaultProtobufBooster)Activator.CreateInstance(accessors)!).Do(booster);
        var types = booster.Types.ToDictionary(static one => one.FullName!.Replace('+', '.'), one => Line(booster, one));

        var known = File.ReadAllLines(Path.Combine(AppContext.BaseDirectory, "Known", file));

        Assert.Equal(known, known.Select(line => types.GetValueOrDefault(line.Split(' ', ':')[0])));
    }

    private static string Line(Booster booster, Type type)
    {
        var box = booster.TryGetCopyer(type) is KXPoolAbstract2 pool ? pool.Owner.Replace("KXBoxedPool", " #", StringComparison.Ordinal) : "";
        var members = booster.TryGetSetterDict(type, out var setters) ? setters.Keys : Enumerable.Empty<string>();
        return $"{type.FullName!.Replace('+', '.')}{box}: {string.Join(' ', members.Select(one => booster.TryGetGetter(type, one, out _) ? one : one + "-"))}".TrimEnd();
    }
}
