namespace MLib;

/// <summary>The code that called the framework misused it.</summary>
public class AppCodeBugException(string message) : Exception(message);

/// <summary>A broken invariant inside the framework.</summary>
public class MWCodeBugException(string message) : Exception(message);

public class AssertException(string message, Exception? inner = null) : Exception(message, inner);
