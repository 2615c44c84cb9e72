using System.Diagnostics.CodeAnalysis;

namespace KXFrameWork.Rpc.Impl;

/// <summary>A call as it came: the method that it means and the values that it brings.</summary>
public sealed class ParsedCall
{
    // The receiver may say these; otherwise reading finds them.

    public TolvarContext? Context { get; set; }
    public object? Service { get; set; }
    public ITolvarServiceRunner? Runner { get; set; }

    public ErrorCode ErrorCode { get; private set; } = ErrorCode.Undefined;
    public string? ErrorText { get; private set; }

    /// <summary>The context that the call names, if it does.</summary>
    public string? Tolvar { get; internal set; }

    public string Method { get; internal set; } = "";

    /// <summary>Those that came and those that the receiver adds behind them.</summary>
    public int ArgCount { get; internal set; }

    // One place for the result, then the arguments, then what came beside them.

    public string[] TypeStrs { get; internal set; } = [];
    public Type[] Types { get; internal set; } = [];
    public object?[] Objects { get; internal set; } = [];

    public Span<object?> Args => Objects.AsSpan(1, ArgCount);
    public ReadOnlySpan<object?> Members => Objects.AsSpan(1 + ArgCount);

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
