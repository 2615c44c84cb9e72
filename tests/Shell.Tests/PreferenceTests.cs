/*
 * Saves a list to the player preferences as JSON and reads it back; text that can't be parsed
 * gives an empty list and is kept under a second key.
 */
namespace QinglanValley.Tests;

public sealed class PreferenceTests
{
    [Fact]
    public void Lists_are_kept_and_a_damaged_one_is_put_aside()
    {
        using var game = new TestGame();
        if (Solo<INJson>.NotExists)
            Solo<INJson, NJsonImpl>.Bind();
        Assert.Empty(EngineExtensions.FromPlayerPrefsToList<string>("seen"));
        new List<string> { "剑", "刀" }.SaveToPlayerPrefs("seen");
        Assert.Equal(["剑", "刀"], EngineExtensions.FromPlayerPrefsToList<string>("seen"));

        // The array breaks off after its comma, so parsing fails.
        game.World.Preferences.Set("seen", "[\"剑\",");
        Assert.Empty(EngineExtensions.FromPlayerPrefsToList<string>("seen"));
        Assert.Equal("[\"剑\",", game.World.Preferences.GetText("seen.broken"));
    }
}
