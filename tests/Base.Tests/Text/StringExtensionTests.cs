/*
 * Checks the string extensions for converting, measuring, trimming, editing, recognising,
 * encoding, hashing and encrypting by comparing their results with literal values. The tests are
 * independent of one another and keep no fields. The encryption test is the exception in its
 * surroundings: it points an environment variable of the whole process at a temporary directory
 * and clears it afterwards.
 */
namespace Base.Tests.Text;

public sealed class StringExtensionTests
{
    [Fact]
    public void Numbers_have_a_fallback()
    {
        // Text that can't be parsed and numbers out of range give 0, or the fallback passed to
        // SafeToInt32: 40000 is above the 32767 of a short, and -1 is no uint.
        Assert.Equal((0, 5, 7, (short)0, 0u), ("12x".ToInt32(), "12x".SafeToInt32(5), " 7".SafeToInt32(5), "40000".ToInt16(), "-1".ToUInt32()));
        Assert.Equal((3_000_000_000, 1234.5m), ("3000000000".ToInt64(), "1,234.5".ToDecimal()));
        // IsInteger goes by the value: "1.00" passes and "1.5" doesn't.
        Assert.True("1,000".IsInteger() && "1.00".IsInteger() && !"1.5".IsInteger() && "1e3".IsNumeric() && !"".IsNumeric());
        Assert.True("2026-01-02".IsDateTime("yyyy-MM-dd") && !"2026-1-2".IsDateTime("yyyy-MM-dd"));
        Assert.Equal([1, 2], "1;2,".SplitTo<int>(StringSplitOptions.RemoveEmptyEntries, ';', ','));
        // ToList reads the result to its end, so the bad "x" is converted inside the assertion
        // even if the conversion is deferred.
        Assert.Throws<FormatException>(() => "1;x".SplitTo<int>(';').ToList());
    }

    [Fact]
    public void Words_can_be_true()
    {
        Assert.True(" YES ".ToBoolean() && !"f".ToBoolean());
        Assert.Equal("Invalid boolean", Assert.Throws<ArgumentException>(() => "1".ToBoolean()).Message);
        Assert.Equal("value", Assert.Throws<ArgumentException>(() => " ".ToBoolean()).Message);
    }

    [Fact]
    public void Lengths_are_kept()
    {
        // Truncate counts the kept characters without the dots, so a limit of 3 can return six
        // characters. TruncateG adds no dots.
        Assert.Equal(("abc...", "", "abc", "abc"), ("abcdef".Truncate(3), "abc".Truncate(0), "abc".Truncate(3), "abcd".TruncateG(3)));
        Assert.Equal(("ab", "bc"), ("abc".Left(2), "abc".Right(2)));
        Assert.Throws<ArgumentOutOfRangeException>("length", () => "abc".Left(4));
        Assert.Throws<ArgumentNullException>("val", () => "".Right(0));
        // Both bounds belong to the range, and null fails even a check with a maximum alone.
        Assert.True("ab".IsLength(2, 4) && !"a".IsLength(2, 4) && !"abcde".IsLength(2, 4) && !((string?)null).IsMaxLength(9));
        // GetEmptyStringIfNull also trims, and the other two treat blanks as empty.
        Assert.Equal(("a", "", null, "d"), (" a ".GetEmptyStringIfNull(), ((string?)null).GetEmptyStringIfNull(), "  ".GetNullIfEmptyString(), " ".GetDefaultIfEmpty("d")));
        Assert.Equal(["e\u0301", "𠮷", "x"], "e\u0301𠮷x".ToTextElements());
    }

    [Fact]
    public void Ends_are_added_and_removed()
    {
        Assert.Equal(("def", "ABCdef"), ("ABCdef".RemovePrefix("abc"), "ABCdef".RemovePrefix("abc", ignoreCase: false)));
        // Without a match RemoveSuffix returns null, whereas RemovePrefix returns the text
        // unchanged.
        Assert.Equal(("file", null), ("file.TXT".RemoveSuffix(".txt"), "abc".RemoveSuffix("x")));
        Assert.Equal(("a/", "a/", ""), ("a".AppendSuffixIfMissing("/"), "a/".AppendSuffixIfMissing("/"), "".AppendSuffixIfMissing("/")));
        Assert.Equal(("/a", "/a"), ("a".AppendPrefixIfMissing("/"), "/a".AppendPrefixIfMissing("/")));
        Assert.True("ABc".StartsWithIgnoreCase("ab") && "ABc".EndsWithIgnoreCase("bC") && "ABc".DoesNotStartWith("ab") && !"ABc".DoesNotEndWith("c"));
        Assert.StartsWith("prefix parameter is null", Assert.Throws<ArgumentNullException>(() => "a".StartsWithIgnoreCase(null!)).Message);
    }

    [Fact]
    public void Texts_are_edited()
    {
        Assert.Equal(("Hello", "cba", "ac"), ("hELLO".Capitalize(), "abc".Reverse(), StringExtensions.Replace("abcb", 'b')));
        // The argument picks the direction: 1 gives slashes, 0 gives backslashes and 2 changes
        // nothing.
        Assert.Equal(("a/b/", "a\\b\\", "a\\b/"), ("a\\b/".ReverseSlash(1), "a\\b/".ReverseSlash(0), "a\\b/".ReverseSlash(2)));
        // The dot disappears together with the line breaks.
        Assert.Equal("ab", "\r\na.b\n".ReplaceLineFeeds());
        Assert.Equal(("\"\"", "\"a\"\"b\""), (((string?)null).ParseStringToCsv(), " a\"b ".ParseStringToCsv()));
        Assert.Equal("&lt;b&gt;&", "<b>&".HtmlEncodeLiteG());
        Assert.Equal(2, "aAb".CountOccurrences("a"));
    }

    [Theory]
    [InlineData("10.0.0.1", true)]
    [InlineData("http://10.0.0.1:8080", true)]
    [InlineData("256.1.1.1", false)]
    [InlineData("1.2.3.4x", false)]
    public void Addresses_are_recognised(string text, bool valid) => Assert.Equal(valid, text.IsValidIPv4());

    [Fact]
    public void Kinds_of_texts_are_recognised()
    {
        Assert.True("a.b-c@mail.example.com".IsEmailAddress() && !"a@b".IsEmailAddress() && !"@example.com".IsEmailAddress());
        Assert.True("  ".IsAlpha() && "a 谷".IsAlpha() && !"ab1".IsAlpha() && "ab1".IsAlphaNumeric() && !"".IsAlpha());
    }

    [Fact]
    public void Parameters_of_addresses_come_back()
    {
        // A blank becomes a plus and "é" its two UTF-8 bytes. The escapes are in lower case unless
        // asked otherwise.
        Assert.Equal(("+%5f%c3%a9", "+%5F%C3%A9", "a,b-c.d"), (" _é".UrlEncodeG(), " _é".UrlEncodeG(upperCase: true), "a,b-c.d".UrlEncodeG()));
        Assert.Equal("你 a", "%E4%BD%A0+a".UrlDecodeG());
        Assert.Null("".UrlDecodeG());
        // These texts hold a real plus and percent sign, which come back only if encoding escapes
        // them.
        foreach (var text in new[] { "青岚谷 & 江湖+%", "100%~*_" })
            Assert.Equal(text, text.UrlEncodeG().UrlDecodeG());
        // An escape cut short and one with wrong digits raise different exceptions.
        Assert.Throws<ArgumentOutOfRangeException>(() => "a%2".UrlDecodeG());
        Assert.Throws<FormatException>(() => "%xy".UrlDecodeG());
    }

    [Fact]
    public void Hashes_are_those_of_two_byte_characters()
    {
        // The digest covers six bytes for three characters; hashing the three UTF-8 bytes would
        // give another value.
        Assert.Equal("13e228567e8249fce53337f25d7970de3bd68ab2653424c7b8f9fd05e33caedf", "abc".CreateHashSha256());
        Assert.Throws<ArgumentException>(() => "".CreateHashSha512());
    }

    [Fact]
    public void This_device_reads_what_it_encrypted()
    {
        var home = Directory.CreateTempSubdirectory();
        // On Linux .NET derives the local application data folder from this variable, so what is
        // stored there lands in the temporary directory.
        Environment.SetEnvironmentVariable("XDG_DATA_HOME", home.FullName);
        try
        {
            Assert.Equal("青岚谷", "青岚谷".Encrypt("one").Decrypt("one"));
            // ThrowsAny also accepts derived types, so the exact cryptographic exception may
            // differ.
            Assert.ThrowsAny<System.Security.Cryptography.CryptographicException>(() => "青岚谷".Encrypt("one").Decrypt("two"));
        }
        finally
        {
            // Null removes the variable from the process, so that later code doesn't look in the
            // directory deleted next.
            Environment.SetEnvironmentVariable("XDG_DATA_HOME", null);
            home.Delete(recursive: true);
        }
    }
}
