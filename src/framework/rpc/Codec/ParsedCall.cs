namespace KXFrameWork.Rpc.Impl;

/// <summary>
/// A call as it came: the method that it means and the values that it brings. It is disposed when the method has run, and
/// then serves another call.
/// </summary>
public sealed class ParsedCall : ICanBePooled, IDisposable
{
    private const int MostPlacesToKeep = 64;

    private string[] typeStrs = [];
    private Type[] types = [];
    private object?[] objects = [];
    private int places;

    // The receiver may say these; otherwise reading finds them.

    public TolvarContext? Context { get; set; }
    public object? Service { get; set; }
    public ITolvarServiceRunner? Runner { get; set; }

    public ErrorCode ErrorCode { get; private set; } = ErrorCode.Undefined;
    public string? ErrorText { get; private set; }

    /// <summary>The context that the call names, if it does.</summary>
    public string? Tolvar { get; internal set; }

    public string Method { get; internal set; } = "";

    /// <summary>How many arguments came, with those that the receiver adds behind them.</summary>
    public int ArgCount { get; internal set; }

    // One place for the result, then the arguments, then what came beside them.

    public Span<string> TypeStrs => typeStrs.AsSpan(0, places);
    public Span<Type> Types => types.AsSpan(0, places);
    public Span<object?> Objects => objects.AsSpan(0, places);

    public Span<object?> Args => Objects.Slice(1, ArgCount);
    public ReadOnlySpan<object?> Members => Objects[(1 + ArgCount)..];

    /// <summary>Where the bodies are read from, one after the other.</summary>
    internal SimpleMemoryStream Body { get; } = new();

    public static ParsedCall Take(TolvarContext? context, object? service = null)
    {
        var call = QuickPool<ParsedCall>.I.Alloc();
        (call.Context, call.Service) = (context, service);
        return call;
    }

    public void Dispose() => QuickPool<ParsedCall>.I.Return(this);

    public void ResetBeforeReturnToPool()
    {
        if (places > MostPlacesToKeep)
            (typeStrs, types, objects) = ([], [], []);
        else
        {
            TypeStrs.Clear();
            Types.Clear();
            Objects.Clear();
        }
        places = ArgCount = 0;
        (Context, Service, Runner) = (null, null, null);
        (ErrorCode, ErrorText, Tolvar, Method) = (ErrorCode.Undefined, null, null, "");
        Body.Reset([], 0, 0);
    }

    internal void MakeRoom(int count)
    {
        if (objects.Length < count)
            (typeStrs, types, objects) = (new string[count], new Type[count], new object?[count]);
        places = count;
    }

    internal bool Succeed()
    {
        ErrorCode = ErrorCode.Success;
        return true;
    }

    internal bool Fail(ErrorCode code, string? text = null)
    {
        (ErrorCode, ErrorText) = (code, text);
        return false;
    }
}
