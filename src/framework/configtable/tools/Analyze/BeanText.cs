namespace KXFrameWork.XLS2XML.Analyze;

/// <summary>The value of an attribute; null isn't written.</summary>
/// <param name="Column">Where it was read, if it was.</param>
public readonly record struct BeanText(string? Value, string? Column);
