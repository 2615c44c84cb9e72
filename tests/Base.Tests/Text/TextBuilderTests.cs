/*
 * Checks a text builder that is created under an owner name, filled and then ended by a call that
 * returns the result and disposes it. Further tests cover path and collection joining, builders
 * kept per type argument, placeholder formatting, flags, cultures, colours and method signatures.
 * Allocation tests compare the measured run with the cost of the bare result string. Work that
 * depends on a culture or on host settings runs inside the lambda given to Culture.Run or
 * FreshBase.Run.
 */
using System.Globalization;
using System.Text;

namespace Base.Tests.Text;

public sealed class TextBuilderTests
{
    [Fact]
    public void Texts_grow_piece_by_piece()
    {
        // The fixed seed gives the same piece lengths, 0 to 39, on each run, so a failure can be
        // repeated.
        var random = new Random(1);
        var sb = StringBuilderByAP.Create("TextBuilderTests");
        var expected = "";
        for (var i = 0; i < 300; i++)
        {
            var piece = new string((char)('a' + i % 26), random.Next(40));
            sb.Append(piece);
            sb.Append('谷');
            // Start 1 and length 1 take "y" from "xyz"; the next call starts at index 2 of "tail"
            // and adds "il". Write(null) adds nothing, so each round ends in "谷yil" and the
            // number.
            sb.Append("xyz".ToCharArray(), 1, 1);
            sb.Append("tail", 2);
            sb.Write(i * -1000);
            sb.Write(null);
            expected += piece + "谷yil" + i * -1000;
        }
        // ToStringG leaves the builder alive, which the Replace below depends on;
        // ToStringAndDispose ends it, and a further Dispose must do no harm.
        Assert.Equal(expected, sb.ToStringG());
        sb.Replace('谷', '山');
        Assert.True(sb.Has('山') && !sb.Has('谷') && sb.IndexOf('山') == expected.IndexOf('谷'));
        Assert.Equal(expected.Replace('谷', '山'), sb.ToStringAndDispose());
        sb.Dispose();
        // A new builder under the same owner name must start empty, with nothing left from the one
        // before.
        Assert.Equal("", StringBuilderByAP.Create("TextBuilderTests").ToStringAndDispose());
    }

    [Fact]
    public void A_builder_needs_an_owner_and_ends_once()
    {
        // A default value has no owner. Appending an empty text and disposing are tolerated
        // because nothing has to be stored; the first real character throws.
        var never = default(StringBuilderByAP);
        never.Append("");
        never.Dispose();
        Assert.Equal("程序编写错误:StringBuilderByAP()不可以使用", Assert.Throws<AppCodeBugException>(() => never.Append('a')).Message);
        var ended = new StringBuilderByAP("TextBuilderTests", "a");
        ended.Dispose();
        Assert.Throws<AppCodeBugException>(() => ended.Append('a'));
    }

    [Fact]
    public void Only_the_text_is_allocated()
    {
        var words = new[] { "青岚谷", "江湖", "a longer piece of text" };
        var text = "";
        // The three words have 3, 2 and 22 characters and 123 adds 3, which makes 30. The builder
        // run may therefore cost no more than one string of 30 characters.
        Assert.Equal(Allocated.By(() => text = new string('x', 30)), Allocated.By(() =>
        {
            var sb = StringBuilderByAP.Create("TextBuilderTests");
            foreach (var word in words)
                sb.Append(word);
            sb.Write(123);
            text = sb.ToStringAndDispose();
        }));
        Assert.Equal(30, text.Length);
    }

    [Fact]
    public void Fields_of_forms_are_escaped()
    {
        var sb = StringBuilderByAP.Create("TextBuilderTests");
        // A space becomes a plus sign, and other escapes use lower-case hex of the UTF-8 bytes, so
        // é gives %c3%a9. The escaped text is pure ASCII, hence the ASCII encoding loses nothing.
        sb.AppendURLEncoded("a b&~(é)_");
        var bytes = sb.GetBytesAndDispose("TextBuilderTests", Encoding.ASCII);
        Assert.Equal("a+b%26%7e(%c3%a9)_", bytes.ToArrayAndDispose().FromUtf8BytesG());
        // An empty builder yields a result whose Data is null, not an empty array.
        Assert.Null(StringBuilderByAP.Create("TextBuilderTests").GetBytesAndDispose("TextBuilderTests", Encoding.ASCII).Data);
    }

    /// <summary>
    /// The joined path uses one kind of separator, taken from the folder: "c:\x" turns "y/z" into
    /// "y\z". A folder without a separator gets a slash, doubled separators at the seam collapse,
    /// and an empty side returns the other side unchanged.
    /// </summary>
    [Theory]
    [InlineData("a", "b", "a/b")]
    [InlineData("a/", "/b", "a/b")]
    [InlineData("a\\", "b", "a\\b")]
    [InlineData("c:\\x", "y/z", "c:\\x\\y\\z")]
    [InlineData("a/b", "c\\d", "a/b/c/d")]
    [InlineData("", "b", "b")]
    [InlineData("a", "", "a")]
    public void Parts_of_paths_are_joined(string folder, string sub, string path) => Assert.Equal(path, folder.SubByAP(sub));

    [Fact]
    public void All_collections_are_joined_alike()
    {
        // The null in the middle counts as an empty text but keeps its separators, so the result
        // is "a,,b" and not "a,b".
        string?[] array = ["a", null, "b"];
        var pooled = KXPooledList.CreateFromList<string>("TextBuilderTests", array.ToList()!);
        Assert.Equal("a,,b", array.JoinByAP(","));
        Assert.Equal("a,,b", array.JoinByAP(','));
        Assert.Equal("a,,b", array.Select(one => one).JoinByAP(","));
        Assert.Equal("a,,b", array.ToList()!.JoinByAP(','));
        Assert.Equal("ab", pooled.TheList.CombineByAP());
        // This must stay the last use of the pooled list, because the call disposes it.
        Assert.Equal("a,,b", pooled.JoinByAPAndDispose(","));
        Assert.Equal("xab", "x".AddByAP(array));
        Assert.Equal("", Array.Empty<string>().JoinByAP(","));
    }

    /// <summary>
    /// Serves only as a type argument, which gives this test a builder of its own.
    /// </summary>
    private sealed class Here;

    [Fact]
    public void Each_place_in_the_code_keeps_its_builder()
    {
        // Reading SB clears the builder: the same object comes back below, but the "1234" is gone.
        // SB is read three times for two type arguments, which matches the 3用 and 2种 of the status
        // text.
        var sb = ThreadStaticSBHolder<Here>.SB.Append("1234");
        Assert.Same(sb, ThreadStaticSBHolder<Here>.SB);
        Assert.Equal(0, sb.Length);
        Assert.NotSame(sb, ThreadStaticSBHolder<TextBuilderTests>.SB);
        Assert.Equal("2种|  2个|  2增|  0减|   3用|     4B省", ThreadStaticSBHolderStatus.GetInfoAndReset());
        // The reset clears the counters of additions, uses and savings but keeps the two kinds and
        // two builders.
        Assert.Equal("2种|  2个|  0增|  0减|   0用|     0B省", ThreadStaticSBHolderStatus.Info);
    }
}

public sealed class ThreadWriterTests
{
    private sealed class Nested
    {
        /// <summary>
        /// Formats again while the outer f call is still running, so a shared buffer without
        /// nesting support would mix both texts.
        /// </summary>
        public override string ToString() => "<{0}>".f("inner");
    }

    [Fact]
    public void A_value_may_format_while_it_is_formatted() => FreshBase.Run(static () =>
    {
        new FakeHost().Use();
        Assert.False(StrModifyExts.F_NoCache);
        Assert.Equal("a<inner>b", "{0}{1}{2}".f("a", new Nested(), "b"));
        // Placeholder 3 has no argument. The call after it shows that the failure leaves nothing
        // behind in later results.
        Assert.Throws<FormatException>(() => "{3}".f("a"));
        Assert.Equal("x", "{0}".f("x"));
    });

    [Fact]
    public void Only_the_result_is_allocated() => FreshBase.Run(static () =>
    {
        new FakeHost().Use();
        var (a, b) = (new string('a', 300), new string('b', 700));
        // 300 + 1 + 700 characters make 1001, so only the final string may be allocated.
        Assert.Equal(Allocated.By(() => _ = new string('x', 1001)), Allocated.By(() => "{0}-{1}".f(a, b)));
    });

    [Fact]
    public void Values_are_joined_the_same_under_every_culture()
    {
        // German number format would write 1,5; the result must keep the point, and the null adds
        // nothing.
        Culture.Run("de-DE", () => Assert.Equal("a1.5b", "a".AddG((object?)null, 1.5, "b")));
        Assert.Equal("a,,b", new[] { "a", null, "b" }.JoinGEx(","));
    }
}

public sealed class OtherTextTests
{
    /// <summary>
    /// Its underlying type is uint, which HasG refuses with an exception instead of giving an
    /// answer.
    /// </summary>
    [Flags]
    private enum Rights : uint { Read = 1 }

    [Fact]
    public void Flags_are_found()
    {
        // HasG asks for all the bits given: Hidden with System fails because System is not set,
        // while the zero value is always contained.
        const FileAttributes flags = FileAttributes.Hidden | FileAttributes.ReadOnly;
        Assert.True(flags.HasG(FileAttributes.Hidden) && flags.HasG(default) && !flags.HasG(FileAttributes.Hidden | FileAttributes.System));
        Assert.Equal("Enums of type Rights", Assert.Throws<NotSupportedException>(() => Rights.Read.HasG(Rights.Read)).Message);
    }

    [Fact]
    public void A_thread_is_in_China_for_a_while() => Culture.Run("de-DE", () =>
    {
        using (CNCultureSet.Create())
        {
            Assert.Equal("zh-CN", CultureInfo.CurrentCulture.Name);
            // The inner scope must restore what it found, zh-CN, and not the culture from before
            // the outer scope.
            CNCultureSet.Create().Dispose();
            Assert.Equal("zh-CN", CultureInfo.CurrentCulture.Name);
        }
        Assert.Equal("de-DE", CultureInfo.CurrentCulture.Name);
    });

    /// <summary>
    /// Pins both the ARGB value and the underlying number of each name, so reordering the enum
    /// breaks this test. Number 0 gives ARGB 0, which differs from Transparent with its white
    /// colour bits.
    /// </summary>
    [Theory]
    [InlineData(KXColor.Black, 0xFF000000, 35)]
    [InlineData(KXColor.Transparent, 0x00FFFFFF, 27)]
    [InlineData(KXColor.DarkSeaGreen, 0xFF8FBC8B, 61)]
    [InlineData(KXColor.YellowGreen, 0xFF9ACD32, 167)]
    [InlineData(KXColor.MenuHighlight, 0xFF316AC5, 174)]
    [InlineData((KXColor)0, 0, 0)]
    public void Colours_have_names(KXColor color, uint argb, int number)
    {
        Assert.Equal((argb, number), ((uint)color.ToArgb(), (int)color));
    }

    [Fact]
    public void A_method_reads_as_it_is_called()
    {
        // The parameter list is needed because ReadAllText has overloads, and a search by name
        // alone would be ambiguous.
        var method = typeof(File).GetMethod("ReadAllText", [typeof(string)])!;
        Assert.EndsWith("File.ReadAllText(string path):string", method.ToStringG(needRet: true), StringComparison.OrdinalIgnoreCase);
    }
}
