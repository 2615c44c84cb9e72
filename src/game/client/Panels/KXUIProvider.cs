using K7.Middleware;
using KXUI;

namespace Ruvo2;

/// <summary>Panels among the game's templates: "Main/Shop" is Assets/Prefabs/Main/Shop.prefab.</summary>
public sealed class KXUIProvider : IUIProvider
{
    public T? Spawn<T>(string path) where T : Component
    {
        if (QinglanValley.UIManager.CreatePrefabInstance($"Assets/Prefabs/{path}.prefab", null) is not { } it)
            return null;
        it.Name = path.Replace("/", "");
        return it.Get<T>();
    }

    public void Despawn(Component panel) => KXEngineTools.SafeDestroySceneObject(panel);
}
