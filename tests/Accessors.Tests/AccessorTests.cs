using K7;
using KXFrameWork.ConfigTable;
using KXFrameWork.ConfigTable.AppSupport;
using KXFrameWork.Reflection;
using KXProtoBuf;
using RV58.Server.Shared;

namespace Accessors.Tests;

public class MessageTests
{
    public static TheoryData<Type> Messages
    {
        get
        {
            var booster = new Booster();
            new DefaultProtoBufBoost_AutoGen().Do(booster);
            return [.. booster.Types.Where(static type => !type.IsDefined(typeof(PBTestSkipAttribute), inherit: true))];
        }
    }

    /// <summary>Members have values, so what a message loses on its way shows.</summary>
    [Theory]
    [MemberData(nameof(Messages))]
    public void Come_back_as_they_went_with_and_without_accessors(Type type)
    {
        var accessors = new DefaultProtoBufBoost_AutoGen();
        var (boosted, reflected) = (TypeModel.Create("boosted"), TypeModel.Create("reflected"));
        accessors.Do(boosted.Booster);
        foreach (var model in new[] { boosted, reflected })
            DirectProtoBufTools.AddUserDefinedTypes(model);

        var bytes = Write(reflected, new SerHelper(PBSerHelperArgs.Instance).DeepCreate(type)!);
        Assert.Equal(bytes, Write(boosted, Read(reflected)));
        Assert.Equal(bytes, Write(reflected, Read(boosted)));
        Assert.True(accessors.IsStructPoolComplete);
        // A heartbeat has no members, but says of which kind it is.
        if (bytes.Length > 0 && type != typeof(RoomHeartMsg))
            Assert.DoesNotContain(" Set[0]", accessors.Usage, StringComparison.Ordinal);

        object Read(RuntimeTypeModel model) => model.Deserialize(new MemoryStream(bytes), null, type)!;
    }

    /// <summary>What a peer or a disk has spoilt: wrong types, lengths, members out of order or twice.</summary>
    [Theory]
    [MemberData(nameof(Messages))]
    public void Damaged_ones_are_read_alike_with_and_without_accessors(Type type)
    {
        var (boosted, reflected) = (TypeModel.Create("boosted"), TypeModel.Create("reflected"));
        new DefaultProtoBufBoost_AutoGen().Do(boosted.Booster);
        foreach (var model in new[] { boosted, reflected })
            DirectProtoBufTools.AddUserDefinedTypes(model);
        var whole = Write(reflected, new SerHelper(PBSerHelperArgs.Instance).DeepCreate(type)!);
        if (whole.Length == 0)
            return;
        var random = new Random(whole.Length);
        for (var i = 0; i < 300; i++)
        {
            var bytes = i % 3 == 0 ? [.. whole, .. whole[random.Next(whole.Length)..]] : whole.ToArray();
            for (var changes = random.Next(4); changes >= 0; changes--)
                bytes[random.Next(bytes.Length)] = (byte)random.Next(256);
            if (i % 7 == 0)
                bytes = bytes[..random.Next(bytes.Length)];
            // Each new bullet has a number of its own, so it never comes out the same.
            if (Read(reflected, bytes) is var expected && expected == Read(reflected, bytes))
                Assert.Equal(expected, Read(boosted, bytes));
        }

        string Read(RuntimeTypeModel model, byte[] bytes)
        {
            try
            {
                return Convert.ToHexString(Write(reflected, model.Deserialize(new MemoryStream(bytes), null, type)!));
            }
            catch (Exception e)
            {
                return e.GetType().Name;
            }
        }
    }

    private static byte[] Write(RuntimeTypeModel model, object message)
    {
        var stream = new MemoryStream();
        model.Serialize(stream, message);
        return stream.ToArray();
    }
}

public class StructTests
{
    /// <summary>A box with two users would mix up their cells.</summary>
    [Fact]
    public void Threads_read_them_while_the_usage_begins_anew()
    {
        var accessors = new DefaultProtoBufBoost_AutoGen();
        var model = TypeModel.Create("structs");
        accessors.Do(model.Booster);
        DirectProtoBufTools.AddUserDefinedTypes(model);

        Parallel.For(0, 8, thread =>
        {
            CellInfo[] cells = [.. Enumerable.Range(0, 100).Select(one => new CellInfo { Position = new(thread, one, thread * one), IsMain = true })];
            for (var i = 0; i < 200; i++)
            {
                if (thread == 0 && i % 20 == 0)
                    accessors.ResetUsage();
                var read = (CellInfo[])model.DeepClone(cells)!;
                Assert.Equal(cells.Select(static one => one.Position), read.Select(static one => one.Position));
            }
        });

        accessors.ResetUsage();
        model.DeepClone(new CellInfo { Position = new(1, 2, 3) });
        Assert.True(accessors.IsStructPoolComplete);
    }
}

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
