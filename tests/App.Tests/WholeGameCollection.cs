/*
 * Shares one WholeGame among the test classes that name this collection.
 */
namespace QinglanValley.Tests;

[CollectionDefinition(WholeGame.Tests)]
public sealed class WholeGameCollection : ICollectionFixture<WholeGame>;
