namespace Engine;

/// <summary>Cuts off what lies below its object and outside its rectangle.</summary>
public sealed class Mask : Component;
