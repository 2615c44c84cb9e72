/*
 * Checks that Preferences keep their values through a file, survive saving from several threads
 * and start afresh when the file cannot be read. What was saved is read through a second
 * Preferences on the same path, so the values come from disk and not from memory. The path lies in
 * a folder that does not exist yet, which saving has to create.
 */
namespace Engine.Tests;

public sealed class PreferencesTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;
    private string File => Path.Combine(folder, "below", "preferences.json");

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void Entries_come_back_as_they_were()
    {
        var saved = new Preferences(File);
        saved.Set("TotalVolume", 80);
        saved.Set("Speed", 1.5f);
        saved.Set("Whole", 2f);
        saved.Set("Name", "听雨 \"x\"\n");
        saved.Set("Gone", 1);
        saved.Delete("Gone");
        saved.Save();

        var read = new Preferences(File);
        Assert.Equal((80, 1.5f, 2f, 2, "听雨 \"x\"\n"),
            (read.GetInt("TotalVolume"), read.GetFloat("Speed"), read.GetFloat("Whole"), read.GetInt("Whole"), read.GetText("Name")));
        // A whole float can be read as an int, but 1.5 cannot, nor a number as text. In those
        // cases the caller's fallback comes back, as for a missing entry.
        Assert.Equal((false, 50, 50, "-"), (read.Has("Gone"), read.GetInt("Gone", 50), read.GetInt("Speed", 50), read.GetText("TotalVolume", "-")));
        Assert.Contains("听雨", System.IO.File.ReadAllText(File));
    }

    [Fact]
    public void What_changes_while_others_save_is_saved_the_next_time()
    {
        var preferences = new Preferences(File);
        Parallel.For(0, 200, i =>
        {
            preferences.Set($"{i % 7}", i);
            preferences.SaveLater();
        });
        preferences.Set("Last", 1);
        preferences.SaveLater();
        Assert.True(SpinWait.SpinUntil(() => new Preferences(File).Has("Last"), 10_000));
        // Which thread writes a key last is open, so the file is compared with memory and not with
        // fixed numbers. Last was set after the loop, so a file that has it should have the final
        // values too.
        Assert.Equal(Enumerable.Range(0, 7).Select(i => preferences.GetInt($"{i}")), Enumerable.Range(0, 7).Select(i => new Preferences(File).GetInt($"{i}")));
    }

    [Theory]
    [InlineData("{ \"TotalVolume\": 8")]
    [InlineData("[1]")]
    [InlineData("{ \"TotalVolume\": { } }")]
    [InlineData("")]
    public void A_broken_file_is_put_aside(string text)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(File)!);
        System.IO.File.WriteAllText(File, text);
        var preferences = new Preferences(File);
        Assert.False(preferences.Has("TotalVolume"));
        preferences.Set("TotalVolume", 3);
        preferences.Save();
        Assert.Equal(text, System.IO.File.ReadAllText(File + ".broken"));
        Assert.Equal(3, new Preferences(File).GetInt("TotalVolume"));
    }

    [Fact]
    public void A_broken_file_that_nobody_can_put_aside_stops_no_game()
    {
        // A folder that already bears the name blocks the move. The constructor must still return,
        // without the entry.
        Directory.CreateDirectory(File + ".broken");
        System.IO.File.WriteAllText(File, "{");
        Assert.False(new Preferences(File).Has("TotalVolume"));
    }
}
