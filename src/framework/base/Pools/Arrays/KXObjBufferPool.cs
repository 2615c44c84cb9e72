namespace MLib;

public abstract class KXObjBufferPool : KXBufferPool<object?>;
