using GameHost.Tests;

// One player at a time has logged in.
[assembly: CollectionBehavior(DisableTestParallelization = true)]

namespace GameClientTests;

[CollectionDefinition(nameof(HostFixture))]
public sealed class OneHost : ICollectionFixture<HostFixture>;
