namespace KXFrameWork.Net;

/// <summary>A message from one end to the other.</summary>
/// <param name="RecvTS">Null when it never arrived.</param>
public readonly record struct ComplexAppSRLog(ushort AppSeq, int Len, uint SendTS, int SendLoopNo, uint? RecvTS, int RecvLoopNo);
