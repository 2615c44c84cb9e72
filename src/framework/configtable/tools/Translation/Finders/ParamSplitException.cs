namespace KXFrameWork.ConfigTable.Trans;

/// <summary>A text doesn't have the parts that its finder expects.</summary>
public sealed class ParamSplitException(string message) : Exception(message);
