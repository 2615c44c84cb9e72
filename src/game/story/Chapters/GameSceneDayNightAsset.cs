namespace Scripts.GameMap;

/// <summary>What a map looks like at one time of the day.</summary>
public sealed class GameSceneDayNightAsset : Asset
{
    public Sprite? skybox;
    public Color lightColor = Color.White;

    /// <summary>What far things fade into.</summary>
    public Color mistColor = Color.White;

    /// <summary>Lights the map that is open.</summary>
    public void Apply()
    {
        var scenes = World.Current.Scenes;
        if (scenes.Find("Directional Light")?.Get<Light>() is { } light)
            light.Color = lightColor;
        if (skybox is not null && scenes.First<Sky>() is { } sky)
            sky.Sprite = skybox;
        scenes.First<Mist>()?.Color = mistColor;
    }
}
