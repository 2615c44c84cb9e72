namespace Scripts.GameMap;

/// <summary>The same for a certain kind of set.</summary>
public abstract class SceneStoryKeySet<T> : SceneStoryKeySet where T : StoryFlagSet
{
    [NotAuthored]
    public T? KeySet { get => flagSet as T; set => flagSet = value; }
}
