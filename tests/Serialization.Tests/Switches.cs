namespace Serialization.Tests;

/// <summary>For tests that turn the serializer's switches, which hold for the whole process: nothing else runs beside them.</summary>
[CollectionDefinition(nameof(Switches), DisableParallelization = true)]
public sealed class Switches;
