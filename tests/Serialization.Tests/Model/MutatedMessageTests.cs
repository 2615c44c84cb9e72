/*
 * Compares a model that uses registered accessors with one that works by reflection, on damaged
 * and on very long input. Both are judged through Rewrite, which reads bytes as a Sample and
 * writes the result again, or returns null if the message was damaged. As the outcomes are plain
 * strings, one comparison covers the values read as well as the decision to refuse.
 */
using KXFrameWork.Reflection;

namespace Serialization.Tests.Model;

public class MutatedMessageTests
{
    private readonly RuntimeTypeModel boosted = TypeModel.Create("mutated, with accessors");
    private readonly RuntimeTypeModel reflected = TypeModel.Create("mutated, by reflection");

    /// <summary>
    /// The accessors must be registered before the model is first used; the other model gets none.
    /// </summary>
    public MutatedMessageTests() => new DefaultProtoBufBoost_AutoGen().Do(boosted.Booster);

    /// <summary>Accessors keep their boxes, and find the same members, whatever comes.</summary>
    [Fact]
    public void Are_read_alike_or_fail_as_damaged()
    {
        // The fixed seed makes a failure repeatable. Adding or moving a call to random changes the
        // messages that follow.
        var random = new Random(1);
        var good = Convert.FromHexString(reflected.ToHex(Sample.Create()));
        var whole = 0;
        for (var i = 0; i < 2000; i++)
        {
            var bytes = Mutate(good, random);
            var read = Rewrite(boosted, bytes);
            Assert.Equal(Rewrite(reflected, bytes), read);
            if (read is null)
                continue;
            whole++;
            // What was read and written once must come out unchanged the second time.
            Assert.Equal(read, Rewrite(boosted, Convert.FromHexString(read)));
        }
        // Guards the test itself: if nearly all messages were refused, or nearly none, one of the
        // two outcomes would hardly be tried.
        Assert.InRange(whole, 200, 1800);
    }

    /// <summary>Its members lie across the ends of buffers, wherever these are.</summary>
    [Fact]
    public void A_long_message_is_read_alike_in_any_pieces()
    {
        var good = Convert.FromHexString(reflected.ToHex(Sample.Create()));
        // Messages laid end to end read as one, whose repeated fields are merged, so about 100,000
        // bytes still make a single Sample.
        byte[] bytes = [.. Enumerable.Repeat(good, 100_000 / good.Length).SelectMany(static one => one)];
        var expected = Rewrite(reflected, bytes);
        Assert.NotNull(expected);
        Assert.Equal(expected, Rewrite(boosted, bytes));
        Assert.Equal(expected, boosted.ToHex(boosted.Deserialize(new Trickle(bytes), null, typeof(Sample))!));
    }

    private static byte[] Mutate(byte[] good, Random random)
    {
        var bytes = good.ToList();
        for (var left = random.Next(1, 4); left > 0; left--)
        {
            var place = random.Next(bytes.Count);
            // Taken before the switch and cut at the end of the list, so that a range close to the
            // end stays valid.
            var part = bytes.GetRange(place, Math.Min(bytes.Count - place, random.Next(1, 30)));
            switch (random.Next(4))
            {
                case 0:
                    bytes[place] ^= (byte)(1 << random.Next(8));
                    break;
                case 1:
                    bytes[place] = (byte)random.Next(256);
                    break;
                case 2:
                    bytes.InsertRange(place, part);
                    break;
                default:
                    // At least one byte is left, since the next round needs a place to pick: with
                    // an empty list, place would be 0 and bytes[0] would throw.
                    bytes.RemoveRange(place, Math.Min(part.Count, bytes.Count - 1));
                    break;
            }
        }
        return [.. bytes];
    }

    /// <returns>Null for a damaged message.</returns>
    private static string? Rewrite(RuntimeTypeModel model, byte[] bytes)
    {
        // Any exception the filter doesn't recognise goes through and fails the test.
        try
        {
            return model.ToHex(model.Deserialize(new MemoryStream(bytes), null, typeof(Sample))!);
        }
        catch (Exception e) when (e.Data.Contains("protoSource") || e is UriFormatException
            || e.Message.EndsWith("full collection", StringComparison.Ordinal))
        {
            return null;
        }
    }
}
