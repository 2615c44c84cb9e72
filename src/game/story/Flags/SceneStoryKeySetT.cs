namespace Scripts.GameMap;

/// <summary>A <see cref="SceneStoryKeySet"/> for a certain kind of set.</summary>
public abstract class SceneStoryKeySet<T> : SceneStoryKeySet where T : StoryFlagSet
{
    [NotAuthored]
    public T? KeySet { get => flagSet as T; set => flagSet = value; }
}
