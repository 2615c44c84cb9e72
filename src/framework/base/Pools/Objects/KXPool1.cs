namespace MLib;

public class KXPool1<T>(
    string owner, int initCap, int maxCap, Func<T> factory, Action<object>? beforeReturn, IKXCounter? counter = null)
    : KXPoolAbstract(owner, initCap, maxCap, beforeReturn, counter) where T : class
{
    public T SpawnOrNew() => TrySpawn() as T ?? CreateNew();
    public override T CreateNew() => factory();
}
