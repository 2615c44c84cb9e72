namespace Patterns;

/// <summary>A plain object of which there is one.</summary>
public abstract class Singleton<T> where T : class, new()
{
    public static T Instance { get; private set; } = new();

    /// <summary>Lets another one take its place, in tests for example.</summary>
    public static void InjectInstance(T? instance) => Instance = instance ?? Instance;
}
