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
