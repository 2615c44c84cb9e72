namespace MLib;

/// <summary>The code that called the framework misused it.</summary>
public class AppCodeBugException(string message) : Exception(message);
