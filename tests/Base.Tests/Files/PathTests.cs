/*
 * Tests the extension methods that join, relate and rename paths, by comparing the texts they
 * return; none of the paths is created first. Expected absolute paths start at /, so the tests
 * count on the rules of Unix-like systems.
 */
using MLib.Files;

namespace Base.Tests.Files;

public sealed class PathTests
{
    [Fact]
    public void Paths_below_a_folder_are_absolute()
    {
        Assert.Equal("/data/x.txt", "/data".Sub("/x.txt"));
        Assert.Equal("/data/y.txt", "/data".Sub("x/../y.txt"));
        // An argument fills its placeholder, 7 giving log_7.txt, but an empty argument list leaves
        // {0} as it is.
        Assert.Equal(("/data/log_7.txt", "/data/{0}"), ("/data".Sub("log_{0}.txt", 7), "/data".Sub("{0}", [])));
        Assert.Equal("/a/b", "/a/b/c".ParentFolder());
        Assert.Equal(["/a/b", "/a/c"], "/a".SubMulti(["b", "/c"]));
    }

    [Theory]
    [InlineData("/a/b", "/a/b/c/d.txt", "c/d.txt")]
    [InlineData("/a/b/", "/a/x/y z%20#?.txt", "../x/y z%20#?.txt")]
    public void The_way_to_a_file_is_relative(string folder, string file, string way)
    {
        Assert.Equal((way, way), (folder.GetRelativePath(file), file.RelativeOf(folder)));
    }

    /// <summary>
    /// Whole folder names count, after .. is resolved: /a/b/../c is /a/c and so outside /a/b, and
    /// /a/bc only shares letters with it. Blank, malformed or null paths give false instead of an
    /// exception.
    /// </summary>
    [Theory]
    [InlineData("/a/b/c", "/a/b", true)]
    [InlineData("/a/b", "/a/b/", true)]
    [InlineData("/a/b/../c", "/a/b", false)]
    [InlineData("/a/bc", "/a/b", false)]
    [InlineData(" ", "/a", false)]
    [InlineData("/a\0", "/a", false)]
    [InlineData("/a", null, false)]
    public void A_folder_holds_itself_and_what_is_below(string? sub, string? folder, bool holds)
    {
        Assert.Equal(holds, sub.IsSubOf(folder));
    }

    /// <summary>
    /// A separator that is already there is not doubled, and a folder written with a backslash is
    /// also joined by one.
    /// </summary>
    [Theory]
    [InlineData("a/", "/b", "a/b")]
    [InlineData("a", "b", "a/b")]
    [InlineData("a\\x", "b", "a\\x\\b")]
    [InlineData("a/", "b", "a/b")]
    [InlineData(null, "/b", "/b")]
    public void Texts_are_joined_by_one_separator(string? dir, string file, string joined)
    {
        Assert.Equal(joined, dir.EasySub(file));
    }

    [Fact]
    public void Names_and_endings_change_by_themselves()
    {
        Assert.Equal(("a/", "a\\", "a/"), ("a".AddDirEndSlash(), "a\\".AddDirEndSlash(), "a//".RemoveDirEndTag()));
        Assert.Equal(("data.XML", "data.xml"), ("data.XML".AddExtIfNotHas(".xml"), "data".AddExtIfNotHas(".xml")));
        // ReplaceFileExt1 leaves a name without an ending alone, while ReplaceFileExt in the next
        // check adds one.
        Assert.Equal(("x/readme", "x/a.c"), ("x/readme".ReplaceFileExt1(".c"), "x/a.b".ReplaceFileExt1(".c")));
        Assert.Equal("/x/readme.md", "/x/readme".ReplaceFileExt(".md"));
        Assert.Equal("/x/b.txt", "/x/a.txt".ReplaceFileName("b"));
        Assert.Equal("/x/a_1.txt", "/x/a.txt".ReplaceFileName("_1", (suffix, name) => name + suffix));
        // The dot in the folder a.b must not be taken for the start of the file's ending.
        Assert.Equal(("a.b/c_x.txt", "a.b/c_x"), ("a.b/c.txt".AddSufToFileName("_x"), "a.b/c".AddSufToFileName("_x")));
        Assert.Equal(["c", "b", "a", "/"], "/a/b/c.txt".EnumAllNamesOfFile());
        Assert.Equal(("", "b", "/"), ("/a/b/".ShortName(), "/a/b/".FolderShortName(), "/a".PathRoot()));
    }
}
