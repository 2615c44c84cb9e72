namespace MLib;

/// <summary>A broken invariant inside the framework.</summary>
public class MWCodeBugException(string message) : Exception(message);
