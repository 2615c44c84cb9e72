using KXFrameWork.ConfigTable;

namespace KXFrameWork.Component;

/// <summary>Keeps the updater of a context that the program has bound.</summary>
public abstract class AbsXMLBDUpdaterHolder<T> where T : class, IBeanDictContext
{
    public static readonly XMLBDUpdater Instance = new(PSolo<T>.One!);
}
