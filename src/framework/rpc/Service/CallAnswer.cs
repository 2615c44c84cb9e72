namespace KXFrameWork.Rpc;

/// <summary>How a call ended here. A method without a result has none; others have one, which may be null.</summary>
public readonly record struct CallAnswer(
    KXNullable<object> Result, Dictionary<string, object?>? Extras, ErrorCode Code, string? Text, ITolvarServiceRunner? Runner)
{
    internal CallAnswer(ErrorCode code, string? text) : this(default, null, code, text, null) { }
}
