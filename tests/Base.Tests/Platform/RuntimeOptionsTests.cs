/*
 * Checks how option files are found, read, set and removed below the project root, and what is
 * answered while the host has no root. A default only stands in for a missing root, never for a
 * missing file.
 */
namespace Base.Tests.Platform;

public sealed class RuntimeOptionsTests
{
    [Fact]
    public void Without_a_project_root_only_questions_with_a_default_are_answered() => FreshBase.Run(static () =>
    {
        var host = new FakeHost();
        host.Use();
        Assert.True(KXRuntimeOptions.Has("x", true));
        Assert.False(KXRuntimeOptions.Has("x", false));
        Mini.Info("works");
        Assert.Null(PlatformAware.TempFolder);
        var error = Assert.Throws<Exception>(() => KXRuntimeOptions.Has("x"));
        Assert.Equal("MW程序编写错误，当前ProjectRoot没有被发现", error.Message);
        // The root is asked for several times above, yet the host gets this warning once.
        Assert.Single(host.Lines, one => one.Contains("ProjectRoot没有设置"));

        host.ProjectRoot = "/somewhere";
        // With a root the file decides: x doesn't exist, so the default of true is ignored.
        Assert.False(KXRuntimeOptions.Has("x", true));
        Assert.Equal("/somewhere/_KXRuntimeOptions/x", KXRuntimeOptions.FilePath("x"));
        Assert.Equal("/somewhere/_KXTemp/y", PlatformAware.InTemp("y"));
    });

    [Fact]
    public void An_option_is_a_file_in_either_folder() => FreshBase.Run(static () =>
    {
        FakeHost.Use("first", "log_3");
        Assert.True(KXRuntimeOptions.Has("first"));
        // The name is formatted with the arguments first, giving log_3.
        Assert.True(KXRuntimeOptions.Has("log_{0}", 3));
        Assert.False(KXRuntimeOptions.UnSet("nowhere"));

        Directory.CreateDirectory(KXRuntimeOptions.FilePath2("folder"));
        Assert.False(KXRuntimeOptions.Has("folder"));

        File.WriteAllText(KXRuntimeOptions.FilePath2("second"), "text");
        Assert.Equal("text", KXRuntimeOptions.ReadOrDefault("second", "none"));
        Assert.True(KXRuntimeOptions.Set("second"));
        // Set leaves an empty option, so the text from the second folder is no longer what is
        // read.
        Assert.Equal("", KXRuntimeOptions.ReadOrDefault("second", "none"));
        // A leading slash names the same option, and false removes it.
        Assert.True(KXRuntimeOptions.Set("/second", false));
        Assert.Equal("none", KXRuntimeOptions.ReadOrDefault("second", "none"));
    });
}
