using ContentBuild;

namespace Engine.Tests.Content;

/// <summary>A content folder of its own for one test.</summary>
internal sealed class ContentFolder : IDisposable
{
    private readonly string root = Directory.CreateTempSubdirectory("content").FullName;

    public string Source => Path.Combine(root, "content");
    public string Output => Path.Combine(root, "out");

    public ContentFolder Write(string key, string text) => Write(key, System.Text.Encoding.UTF8.GetBytes(text));

    public ContentFolder Write(string key, byte[] bytes)
    {
        var file = Path.Combine(Source, key.Replace("~/", ContentSource.Home));
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllBytes(file, bytes);
        return this;
    }

    public void Delete(string key) => File.Delete(Path.Combine(Source, key.Replace("~/", ContentSource.Home)));

    /// <summary>The files that were new; the test fails when the content has problems.</summary>
    public IReadOnlyCollection<string> Build()
    {
        var build = new Build(Source, AppContext.BaseDirectory, Output, Path.Combine(root, "state"));
        Assert.True(build.Run(), string.Join('\n', build.Problems));
        return build.Changed;
    }

    /// <summary>What is wrong with the content, each problem as "file(line,column) text".</summary>
    public string Problems()
    {
        var build = new Build(Source, AppContext.BaseDirectory, Output, Path.Combine(root, "state"));
        Assert.False(build.Run());
        return string.Join('\n', build.Problems.Select(problem =>
            $"{Path.GetFileName(problem.Place.File)}({problem.Place.Line},{problem.Place.Column}) {problem.Text}"));
    }

    /// <summary>Builds, and opens all bundles in the world.</summary>
    public void Open(World world)
    {
        Build();
        world.Assets.OpenFolder(Output);
    }

    public void Dispose() => Directory.Delete(root, recursive: true);
}
