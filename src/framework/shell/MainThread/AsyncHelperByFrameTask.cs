/*
 * Turns the engine's loading calls and its routines into tasks that callers can await. The loaders
 * pass on to the current world's assets and scenes, while FromCoroutine runs a routine on
 * KXActionMB and waits, frame by frame, until it is done.
 */
using System.Collections;

namespace KXFrameWork.Common;

public sealed class AsyncHelperByFrameTask : SingletonI<AsyncHelperByFrameTask, IAsyncHelper>, IAsyncHelper
{
    public Task<Bundle?> LoadAssetBundleAsync(string path) => World.Current.Assets.OpenBundleAsync(path).AsTask();

    public async Task LoadSceneAsync(string path, bool add)
    {
        // Cuts the name where the extension first occurs; a path without it is used whole.
        var end = path.IndexOf(Scene.Extension, StringComparison.Ordinal);
        var name = end < 0 ? path : path[..end];
        _ = await World.Current.Scenes.Load(name, add) ?? throw new FileNotFoundException($"找不到场景[{name}]");
    }

    public Task<object?> LoadAssetAsync(Bundle bundle, string name, Type type) => bundle.GetAsync(name, type).AsTask();

    public async Task<object[]> LoadAllAssetAsync(Bundle bundle, Type type)
    {
        // Starts all loads before waiting for any. Assets that come back null are dropped below,
        // so the result can be shorter than Keys.
        var all = await Task.WhenAll(bundle.Keys.Select(key => bundle.GetAsync(key, type).AsTask()).ToArray());
        return [.. all.OfType<object>()];
    }

    /// <summary>
    /// Yields one sprite or, if the asset is missing or of another type, an empty array.
    /// </summary>
    public async Task<Sprite[]> LoadAssetSubAstSpriteAsync(Bundle bundle, string name) =>
        await LoadAssetAsync(bundle, name, typeof(Sprite)) is Sprite sprite ? [sprite] : [];

    public async Task FromCoroutine(IEnumerator routine)
    {
        Exception? failure = null;
        var running = KXActionMB.Instance.StartRoutine(Guarded());
        await Frame.Until(() => running.IsDone);
        // Rethrows in the awaiting caller and keeps the stack of the first throw.
        if (failure is not null)
            System.Runtime.ExceptionServices.ExceptionDispatchInfo.Throw(failure);

        // The engine would write down what the routine throws, and end it without telling.
        IEnumerator Guarded()
        {
            while (Advances())
                yield return routine.Current;
        }

        bool Advances()
        {
            // Kept apart from Guarded because C# forbids yield return inside a try with a catch.
            // Returning false ends the routine, which lets the wait above finish.
            try { return routine.MoveNext(); }
            catch (Exception e)
            {
                failure = e;
                return false;
            }
        }
    }
}
