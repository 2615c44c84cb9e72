namespace Scripts.GameMap;

/// <summary>Leads the player out of a map in the middle of its story, and back.</summary>
internal static class MapJourney
{
    /// <summary>
    /// Waits for something that may take the place of the map, such as a battle. The map is then loaded anew, the player stands
    /// where he stood, and the graph that is being played goes on there. A screen that was dark is dark again.
    /// </summary>
    public static async Task<T> Away<T>(Func<Task<T>> work)
    {
        var scenes = World.Current.Scenes;
        var (map, run) = (scenes.Active, GraphRun.Current);
        var place = K7GameSceneConfig.Current?.m_Player?.Transform is { } player ? (player.Position, player.Rotation) : default;
        var isDark = scenes.First<StoryScreen>() is { IsDark: true };

        var result = await work();
        if (map.IsLoaded || await MapScenes.Open(map.Key) is not { } again)
            return result;
        if (isDark)
            scenes.First<StoryScreen>()?.BlackScreen(0, null);
        if (place != default)
            K7GameSceneConfig.Current?.m_Player?.Owner.PutAt(place.Position, place.Rotation);
        run?.MoveTo(again);
        return result;
    }

    /// <summary>Puts somebody there at once, even if he walks by himself.</summary>
    private static void PutAt(this SceneObject who, Vector3 position, Quaternion rotation)
    {
        using var held = new CharacterMoveHelper(who);
        (who.Transform.Position, who.Transform.Rotation) = (position, rotation);
    }
}
