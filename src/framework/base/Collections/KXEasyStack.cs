using System.Collections;

namespace MLib;

/// <summary>A stack that never grows. For one thread at a time.</summary>
public sealed class KXEasyStack<T>(string name, int cap)
{
    private readonly T[] buffer = new T[cap];
    private int position;

    public bool Empty => position == 0;
    public bool NotEmpty => position > 0;

    public void Push(T t)
    {
        if (position >= buffer.Length)
            Throw("溢出");
        buffer[position++] = t;
    }

    public T Pop()
    {
        var top = Peek();
        position--;
        return top;
    }

    public T Peek()
    {
        if (position <= 0)
            Throw("空");
        return buffer[position - 1];
    }

    /// <summary>What was on it stays in memory until others are pushed over it.</summary>
    public void Reset() => position = 0;

    private void Throw(string what) => throw new Exception($"上层程序编写错误：KXEasyStack{what}[{name}]");
}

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
