namespace KXUI;

/// <summary>A panel, or a widget in one, for an <see cref="IUIManager"/>.</summary>
public interface IKXUIComponent
{
    Transform transform { get; }
    SceneObject sceneObject { get; }

    /// <summary><see cref="OnCreate"/> was called; one that is used again needs no second time.</summary>
    bool IsInited { get; set; }

    /// <summary>While it is the newest panel, all others are hidden.</summary>
    bool IsMonopolized { get; }

    void OnCreate();
    void OnSpawn(params object?[] parameters);
    void OnDespawn();
}
