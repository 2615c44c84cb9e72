using System.Collections;

namespace MLib;

/// <summary>Lends a list that is used again and again to a <c>using</c> block: it has to be empty before, and is afterwards.</summary>
public readonly struct ListAutoClearner : IDisposable
{
    private readonly IList list;

    /// <param name="exceptionMemo">Says whose fault it is that the list isn't empty.</param>
    public ListAutoClearner(IList list, string exceptionMemo)
    {
        Mini.ThrowIfFalse(list.Count == 0, exceptionMemo);
        this.list = list;
    }

    public void Dispose() => list.Clear();
}
