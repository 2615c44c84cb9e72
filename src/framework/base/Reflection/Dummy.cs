/// <summary>For tests of type names: a type without a namespace.</summary>
public sealed class Dummy;
