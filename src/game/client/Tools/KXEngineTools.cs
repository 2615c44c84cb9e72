using Corvane.ResourceManager;

namespace K7.Middleware;

public static class KXEngineTools
{
    /// <summary>Takes it away. What came from a pool goes back there, for whoever needs another one.</summary>
    public static void SafeDestroySceneObject(SceneObject? it)
    {
        if (it.IsGone())
            return;
        it.Active = false;
        ResourceLoader.DespawnOrDestory(it);
    }

    public static void SafeDestroySceneObject(Transform? transform) => SafeDestroySceneObject(transform?.Owner);
    public static void SafeDestroySceneObject(Component? component) => SafeDestroySceneObject(component.Alive()?.Owner);

    /// <summary>Empties it at once.</summary>
    public static void DestroyChildren(SceneObject it)
    {
        while (it.Transform.Children.Count > 0)
        {
            var child = it.Transform.Children[^1].Owner;
            child.Active = false;
            child.Transform.SetParent(null, keepWorld: false);
            SafeDestroySceneObject(child);
        }
    }

    public static void DestroyChildren(Transform transform) => DestroyChildren(transform.Owner);

    public static void Destroy(SceneObject? it) => it.Alive()?.Destroy();
    public static void Destroy(Transform? transform) => Destroy(transform?.Owner);

    /// <summary>Everything below <paramref name="root"/> that has this text in its name.</summary>
    public static List<Transform> FindChild(Transform root, string text)
    {
        List<Transform> found = [];
        Search(root);
        return found;

        void Search(Transform at)
        {
            foreach (var child in at.Children)
            {
                if (child.Owner.Name.Contains(text, StringComparison.Ordinal))
                    found.Add(child);
                Search(child);
            }
        }
    }

    /// <summary>The pointer is on a window, not on the world.</summary>
    public static bool IsPointerOverUIObject() => World.Current.Canvases.Find(World.Current.Input.PointerPosition) is not null;

    public static void ChangeLayersRecursively(Transform transform, string layer) => EngineUtil.SetLayer(transform, layer);
    public static void ChangeLayer(Transform transform, string layer) => transform.Owner.Layer = layer;

    /// <summary>Lets the pointer through everything in it, or no more.</summary>
    public static void TurnRaycastTargetOff(Transform transform, bool isOn)
    {
        foreach (var graphic in transform.Owner.AllBelow<Graphic>())
            graphic.BlocksPointer = isOn;
    }
}
