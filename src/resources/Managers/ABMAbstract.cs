namespace Corvane.ResourceManager.Impl;

/// <summary>What a manager of bundles remembers of all that it gave out, without keeping it.</summary>
public abstract class ABMAbstract;
