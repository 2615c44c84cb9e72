namespace KXFrameWork.Common;

/// <summary>
/// Authored settings of which there is one: the asset KXSingletons/Namespace/Class.asset among the built-in content, or
/// else a new one.
/// </summary>
public abstract class KXSingletonScriptable<T> : Asset where T : KXSingletonScriptable<T>, new()
{
    private static T? _Instance;

    public static T Instance => _Instance.Alive() ?? (_Instance = GetOrCreateAsset());

    public static T GetOrCreateAsset() =>
        World.Current.Assets.BuiltIn.Get<T>($"KXSingletons/{typeof(T).FullName!.Replace('.', '/')}.asset") ?? new T();
}
