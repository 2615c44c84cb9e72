/*
 * Flips the public bool fields of MWPBConfig at random and checks that a model still writes the
 * same hex and reads back equal objects. The expected hex is taken once, before the first flip,
 * and 2000 rounds compare against it. The fields are static and so shared by the whole process,
 * which is why their values are saved when the test object is built and put back in Dispose.
 */
using System.Reflection;
using KXFrameWork.Reflection;

namespace Serialization.Tests.Model;

[Collection(nameof(Switches))]
public sealed class SwitchTests : IDisposable
{
    /// <summary>
    /// A new bool field joins the test by itself, but it has to be static and writable, since
    /// values are read and set with a null target.
    /// </summary>
    private static readonly FieldInfo[] switches = [.. typeof(MWPBConfig).GetFields().Where(static one => one.FieldType == typeof(bool))];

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
        var expected = TypeModel.Create("plain").ToHex(sample);
        var accessors = new DefaultProtoBufBoost_AutoGen();
        var model = Create();
        var random = new Random(7);
        for (var round = 0; round < 2000; round++)
        {
            // Rounds 0, 40, 80 and so on start with a fresh model; the rounds between keep one
            // while the switches change under it.
            if (round % 40 == 0)
                model = Create();
            foreach (var one in switches)
                one.SetValue(null, random.Next(2) == 0);
            var state = string.Join(' ', switches.Where(static one => (bool)one.GetValue(null)!).Select(static one => one.Name));
            try
            {
                Assert.Equal(expected, model.ToHex(sample));
                var copy = model.FromHex<Sample>(expected);
                Assert.Equal(expected, model.ToHex(copy));
                if (round % 40 == 0)
                    Assert.Equivalent(sample, copy, strict: true);
                Assert.True(accessors.IsStructPoolComplete);
            }
            catch (Exception e)
            {
                throw new Exception($"Round {round}, with {state}", e);
            }
        }
        // Usage must differ from that of an untouched instance exactly when the accessors were
        // plugged in, or the run with accessors would prove nothing about them.
        Assert.Equal(withAccessors, accessors.Usage != new DefaultProtoBufBoost_AutoGen().Usage);

        RuntimeTypeModel Create()
        {
            var made = TypeModel.Create("switched");
            if (withAccessors)
                accessors.Do(made.Booster);
            return made;
        }
    }
}
