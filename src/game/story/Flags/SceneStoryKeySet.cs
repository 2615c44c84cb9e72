namespace Scripts.GameMap;

/// <summary>Gives a scene a set of flags.</summary>
public class SceneStoryKeySet : Component
{
    public StoryFlagSet? flagSet;
}
