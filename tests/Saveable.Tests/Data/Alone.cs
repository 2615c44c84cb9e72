namespace KXFrameWork.SPojo.Tests;

/// <summary>Tests that change what holds for the whole program. No others run meanwhile.</summary>
[CollectionDefinition(nameof(Alone), DisableParallelization = true)]
public sealed class Alone;
