/*
 * Instantiates a built-in template found by path and returns its T, or null without a template;
 * closed panels are destroyed, not kept.
 */
using Corvane.ResourceManager;
using K7.Middleware;

namespace KXUI;

/// <summary>Panels that are built into the program.</summary>
public sealed class ResourceTemplatePoolProvider : IUIProvider
{
    public T? Spawn<T>(string path) where T : Component =>
        World.Current.Assets.BuiltIn.Get<SceneObject>(path) is { } template ? ResourceLoader.Spawn(template, path)?.Get<T>() : null;

    public void Despawn(Component panel) => KXEngineTools.SafeDestroySceneObject(panel);
}
