/*
 * Gives the abstract BoundPair a concrete type that BindingGroup can hold.
 */
namespace Scripts.GameMap.EventsGraph;

public sealed class BindingInst : BoundPair;
