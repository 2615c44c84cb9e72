namespace KXFrameWork.Common;

/// <summary>A step of the boot.</summary>
/// <param name="Order">Smaller runs first; steps with the same order run by name.</param>
/// <param name="BootType">The class that the step belongs to.</param>
/// <param name="EnableAction">Asked when the step's turn comes; without it the step always runs.</param>
public sealed record BootActionRecord(int Order, Type BootType, Func<bool>? EnableAction, Action BootAction, string Name);
