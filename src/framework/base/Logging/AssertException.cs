namespace MLib;

public class AssertException(string message, Exception? inner = null) : Exception(message, inner);
