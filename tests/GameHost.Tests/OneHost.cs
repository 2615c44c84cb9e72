namespace GameHost.Tests;

[CollectionDefinition(nameof(OneHost))]
public sealed class OneHost : ICollectionFixture<HostFixture>;
