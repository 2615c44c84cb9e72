namespace KXFrameWork.Rpc;

/// <summary>A <see cref="CallAnswer"/> for the wire. Whoever gets it returns both buffers to their pool.</summary>
public readonly record struct PackedAnswer(
    BufferFromPool Result, BufferFromPool Extras, ErrorCode Code, string? Text, ITolvarServiceRunner? Runner);
