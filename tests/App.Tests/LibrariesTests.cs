using System.Text.Json;

namespace QinglanValley.Tests;

public sealed class LibrariesTests
{
    [Fact]
    public void Players_can_read_under_which_licence_each_library_comes()
    {
        var here = Path.TrimEndingDirectorySeparator(AppContext.BaseDirectory);
        var game = Path.Combine(here, "../../App", Path.GetFileName(here));
        var named = File.ReadLines(Path.Combine(here, "../../../../src/app/libraries.txt")).Select(line => line.Split("  ")[0]).ToHashSet();
        using var libraries = JsonDocument.Parse(File.ReadAllText(Path.Combine(game, "QinglanValley.deps.json")));
        var packages = libraries.RootElement.GetProperty("libraries").EnumerateObject()
            .Where(library => library.Value.GetProperty("type").GetString() == "package")
            .Select(library => library.Name.Split('/')[0]).ToList();
        Assert.NotEmpty(packages);
        Assert.DoesNotContain(packages, package => !named.Contains(package));
    }
}
