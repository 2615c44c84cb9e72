namespace KXUI;

/// <summary>Where panels come from, and go when they close.</summary>
public interface IUIProvider
{
    /// <summary>Null when there is none at this path.</summary>
    T? Spawn<T>(string path) where T : Component;

    void Despawn(Component panel);
}
