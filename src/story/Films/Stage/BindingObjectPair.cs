namespace ZiruZudidu;

public sealed class BindingObjectPair : BoundPair;
