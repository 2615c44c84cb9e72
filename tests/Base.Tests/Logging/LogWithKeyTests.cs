/*
 * Checks how key and value pairs are read from a marked block inside a log line, with the rest of
 * the line becoming msg.
 */
namespace Base.Tests.Logging;

public sealed class LogWithKeyTests
{
    /// <summary>Texts with "/" for the separator, and the values that are read from them.</summary>
    [Theory]
    [InlineData(null, "")]
    [InlineData(" ", "")]
    [InlineData("plain", "msg=plain")]
    [InlineData("☸→/user/li/←☸进入", "user=li msg=进入")]
    [InlineData("a☸→/user/li/msg/b/room/7/←☸c", "user=li room=7 msg=abc")]
    [InlineData("☸→/user/li/←☸", "user=li")]
    [InlineData("☸→/user//←☸x", "msg=x")]
    [InlineData("☸→//v/←☸", "=v")]
    [InlineData("a☸→/←☸c", "msg=ac")]
    [InlineData("☸→/msg/a/msg/b/←☸", "msg=b")]
    [InlineData("☸→/a/1/←☸☸→/b/2/←☸", "a=1 msg=☸→/b/2/←☸")]
    // Damaged blocks stay in the text.
    [InlineData("☸→/user/li←☸x", "msg=☸→/user/li←☸x")]
    [InlineData("☸→/User/li/←☸", "msg=☸→/User/li/←☸")]
    [InlineData("☸→/abcdefghijklmnop/1/←☸", "msg=☸→/abcdefghijklmnop/1/←☸")]
    [InlineData("☸→/user/li", "msg=☸→/user/li")]
    [InlineData("←☸/user/li/☸→", "msg=←☸/user/li/☸→")]
    [InlineData("☸→←☸", "msg=☸→←☸")]
    public void Values_are_read_from_lines(string? line, string expected)
    {
        // In the case with user, msg and room, the texts around the block join the msg inside it,
        // a + b + c, and msg comes last. Only the first block is read; an empty value drops its
        // pair, an empty key does not.
        var pairs = LogWithKey.FromLegacy(line?.Replace('/', '\u2704'));
        Assert.Equal(expected, string.Join(' ', pairs.Select(one => $"{one.Key}={one.Value}")).Replace('\u2704', '/'));
    }
}
