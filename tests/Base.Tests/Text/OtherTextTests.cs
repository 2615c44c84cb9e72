using System.Globalization;

namespace Base.Tests.Text;

public sealed class OtherTextTests
{
    [Flags]
    private enum Rights : uint { Read = 1 }

    [Fact]
    public void Flags_are_found()
    {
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
            CNCultureSet.Create().Dispose();
            Assert.Equal("zh-CN", CultureInfo.CurrentCulture.Name);
        }
        Assert.Equal("de-DE", CultureInfo.CurrentCulture.Name);
    });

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
        var method = typeof(File).GetMethod("ReadAllText", [typeof(string)])!;
        Assert.EndsWith("File.ReadAllText(string path):string", method.ToStringG(needRet: true), StringComparison.OrdinalIgnoreCase);
    }
}
