/*
 * Checks that the static switches of MWPBConfig change how the serializer works but not what it
 * produces, and what RunStatus and the callbacks do under them. The switches hold for the whole
 * process, so the test classes share the Switches collection and put the values back in Dispose.
 * SwitchTests finds the switches by reflection and turns them at random, while the other classes
 * set single ones by name.
 */
using System.Reflection;
using System.Runtime.Serialization;
using KXFrameWork.Reflection;

namespace Serialization.Tests.Model;

[Collection(nameof(Switches))]
public sealed class SwitchTests : IDisposable
{
    /// <summary>
    /// A new bool field in MWPBConfig takes part without a change here. It has to be static and
    /// writable, because null is passed as its target.
    /// </summary>
    private static readonly FieldInfo[] switches = [.. typeof(MWPBConfig).GetFields().Where(static one => one.FieldType == typeof(bool))];

    /// <summary>
    /// The test class is created anew for each case, so this holds the values from just before it,
    /// in the order of switches.
    /// </summary>
    private readonly bool[] before = Array.ConvertAll(switches, static one => (bool)one.GetValue(null)!);

    public void Dispose()
    {
        for (var i = 0; i < switches.Length; i++)
            switches[i].SetValue(null, before[i]);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Change_neither_bytes_nor_objects(bool withAccessors)
    {
        var sample = Sample.Create();
        // The reference bytes come from a model of its own, before any switch is touched.
        var expected = TypeModel.Create("plain").ToHex(sample);
        var accessors = new DefaultProtoBufBoost_AutoGen();
        var model = Create();
        // The fixed seed repeats the same sequence in each run, so a round that failed can be
        // reached again.
        var random = new Random(7);
        for (var round = 0; round < 2000; round++)
        {
            // Gives 50 models in 2000 rounds. In between, a model goes on with whatever it built
            // under earlier switches, so changes in the middle of its life are tested, too.
            if (round % 40 == 0)
                model = Create();
            foreach (var one in switches)
                one.SetValue(null, random.Next(2) == 0);
            // Lists the switches that are on, for the exception that wraps a failure of this
            // round.
            var state = string.Join(' ', switches.Where(static one => (bool)one.GetValue(null)!).Select(static one => one.Name));
            try
            {
                Assert.Equal(expected, model.ToHex(sample));
                var copy = model.FromHex<Sample>(expected);
                Assert.Equal(expected, model.ToHex(copy));
                // Objects are compared in depth only in rounds with a new model; the others rely
                // on the copy giving the same bytes.
                if (round % 40 == 0)
                    Assert.Equivalent(sample, copy, strict: true);
                Assert.True(accessors.IsStructPoolComplete);
            }
            catch (Exception e)
            {
                throw new Exception($"Round {round}, with {state}", e);
            }
        }
        // Usage must differ from that of an untouched instance exactly when accessors were
        // attached. This keeps the case with accessors from passing without having used them.
        Assert.Equal(withAccessors, accessors.Usage != new DefaultProtoBufBoost_AutoGen().Usage);

        RuntimeTypeModel Create()
        {
            var made = TypeModel.Create("switched");
            // All models of a run share one accessors object, so its usage adds up over the
            // rounds.
            if (withAccessors)
                accessors.Do(made.Booster);
            return made;
        }
    }
}

[Collection(nameof(Switches))]
public sealed class RunStatusTests : IDisposable
{
    public void Dispose() => MWPBConfig.ResetToDefault();

    [Fact]
    public void Lists_the_techniques_in_use()
    {
        // The expected texts fix the entries and their order. An entry added to Info has to be
        // added to both, with × after ResetToOrginal and √ after ResetToDefault.
        MWPBConfig.ResetToOrginal();
        Assert.Equal("快创建× 快赋值× 快取值× SER索引× 手工封× 快判独× 禁串库× 快值型× 填入预分配集合× 聪明集合× 新数值包装× 新结构包装× 字符数组池×",
            MWPBConfig.Info);
        MWPBConfig.ResetToDefault();
        Assert.Equal("快创建√ 快赋值√ 快取值√ SER索引√ 手工封√ 快判独√ 禁串库√ 快值型√ 填入预分配集合√ 聪明集合√ 新数值包装√ 新结构包装√ 字符数组池√",
            MWPBConfig.Info);
    }

    [Fact]
    public void Tells_how_texts_are_read()
    {
        // The switch concerns decoding only: raw texts are then reported as UTF16 for reading,
        // while writing keeps its fast encoding. With the switch off, the same wish for reading
        // ends in RAW.
        MWPBConfig.ForceDecodeRawBySys = true;
        var status = new RunStatus();
        status.TryUseRawStringEncoding();
        Assert.Equal((EncodingType.UTF16, "UTF16★", "快编码✓"), (status.LastEC, status.StrDeSer.Info, status.StrSer.Info));
        MWPBConfig.ForceDecodeRawBySys = false;
        status.TryUseRawStringForDeSer();
        Assert.Equal((EncodingType.RAW, "快编码✓"), (status.LastEC, status.StrDeSer.Info));
    }

    [Fact]
    public void Interns_texts_once_allowed()
    {
        MWPBConfig.DisableInternStrings = false;
        // Both fields hold "AB". Being the same object, and not merely equal, shows that the
        // second text came from the intern table.
        var (first, second) = new WireModel().Read("0A0241420A024142", reader =>
            (reader.ReadFieldHeader() > 0 ? reader.ReadString() : "", reader.ReadFieldHeader() > 0 ? reader.ReadString() : ""));
        Assert.Same(first, second);
    }

    [Fact]
    public void Counts_what_reflection_made()
    {
        var status = new RunStatus { EnableActivatorCountDict = true, EnableSW = true };
        Assert.Contains("无计时√", new RunStatus().Info);
        Assert.Contains("无创建√", status.Info);
        ActivatorG.Create(status, typeof(Version));
        ActivatorG.Create(status, typeof(Version));
        // Arrays don't count until IncludeArrayCreate is set, so the number stays at 2 here, and
        // the same call raises it to 3 below.
        ActivatorG.Create(status, typeof(int), 3);
        Assert.Contains("缺省创建数目 [2]. 详细记录\r\n00000002 System.Version", status.Info);
        Assert.NotEqual(0, status.CreateNewSW.ElapsedTS);

        status.IncludeArrayCreate = true;
        Assert.Equal(3, ActivatorG.Create(status, typeof(int), 3).Length);
        Assert.Equal(3, status.ActivatorCount);
    }

    [Fact]
    public void Times_while_the_watches_are_on()
    {
        var model = new WireModel();
        model.RunStatus.EnableSW = true;
        Assert.Equal("AB", model.ReadField("0A024142", reader => reader.ReadString()));
        // 9601 is 22 + 1 * 128 = 150. Together with the text and the fixed 32-bit number this
        // reads three different layouts with the watches on.
        Assert.Equal(150, model.ReadField("089601", reader => reader.ReadInt32()));
        Assert.Equal(5, model.ReadField("0D05000000", reader => reader.ReadInt32()));
        Assert.StartsWith("RunStatus#0 UTF8 静态码√ 计时信息 UINT [", model.RunStatus.Info);
    }
}

[Collection(nameof(Switches))]
public sealed class CallbackTests : IDisposable
{
    private readonly RuntimeTypeModel model = TypeModel.Create(nameof(CallbackTests));

    public void Dispose() => MWPBConfig.EnableCallbacks = false;

    /// <summary>
    /// The base class comes before the derived one in both phases. Each level has private methods
    /// of the same names, and each must be called for its own level.
    /// </summary>
    [Fact]
    public void Reach_each_level_of_a_hierarchy_with_the_callers_context()
    {
        MWPBConfig.EnableCallbacks = true;
        var context = new SerializationContext { Context = "mine" };
        var message = new Derived();
        using var stream = new MemoryStream();
        model.Serialize(stream, message, context);
        Assert.Equal(["base before mine", "derived before", "base after", "derived after"], message.Heard);

        stream.Position = 0;
        // Base is asked for, but field 10 of the include leads to a Derived, and that is also the
        // type which the callback with a Type parameter receives.
        var read = (Derived)model.Deserialize(stream, null, typeof(Base), context)!;
        Assert.Equal(["base reading", "derived reading Derived", "base read", "derived read"], read.Heard);
    }

    /// <summary>
    /// With EnableCallbacks off, only the callbacks before deserialization still run. Heard is no
    /// member of the message, so the copy's list holds only what the copy heard itself.
    /// </summary>
    [Fact]
    public void Are_off_but_for_those_of_new_objects()
    {
        var message = new Derived();
        var read = model.FromHex<Derived>(model.ToHex(message));
        Assert.Empty(message.Heard);
        Assert.Equal(["base reading", "derived reading Derived"], read.Heard);
    }

    /// <summary>
    /// Both classes are refused when the model first has to write them, although EnableCallbacks
    /// isn't set here.
    /// </summary>
    [Fact]
    public void Have_a_fixed_signature()
    {
        Assert.Contains("Invalid callback signature", Assert.Throws<NotSupportedException>(() => model.ToHex(new Wrong())).Message, StringComparison.Ordinal);
        Assert.Contains("Duplicate AfterSerialize callbacks", Assert.Throws<ProtoException>(() => model.ToHex(new Twice())).Message, StringComparison.Ordinal);
    }

    [ProtoContract]
    [ProtoInclude(10, typeof(Derived))]
    public class Base
    {
        [ProtoMember(1)] public int Number = 1;
        public List<string> Heard { get; } = [];

        [ProtoBeforeSerialization] private void Before(SerializationContext context) => Heard.Add($"base before {context.Context}");
        [ProtoAfterSerialization] private void After() => Heard.Add("base after");
        [OnDeserializing] private void Reading(StreamingContext context) => Heard.Add("base reading");
        [OnDeserialized] private void Read(StreamingContext context) => Heard.Add("base read");
    }

    [ProtoContract]
    public sealed class Derived : Base
    {
        [ProtoBeforeSerialization] private void Before() => Heard.Add("derived before");
        [ProtoAfterSerialization] private void After() => Heard.Add("derived after");
        [ProtoBeforeDeserialization] private void Reading(Type type) => Heard.Add($"derived reading {type.Name}");
        [ProtoAfterDeserialization] private void Read() => Heard.Add("derived read");
    }

    [ProtoContract]
    public sealed class Wrong
    {
        [ProtoBeforeSerialization] public static string Before(int number) => $"{number}";
        [ProtoAfterSerialization] public string After(int number) => $"{number}";
    }

    [ProtoContract]
    public sealed class Twice
    {
        [ProtoAfterSerialization] public void One() { }
        /// <summary>
        /// OnSerialized stands for the same event as ProtoAfterSerialization, so the class has two
        /// callbacks for it.
        /// </summary>
        [OnSerialized] public void Two(StreamingContext context) { }
    }
}
