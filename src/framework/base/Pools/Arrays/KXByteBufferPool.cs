namespace MLib;

public abstract class KXByteBufferPool : KXBufferPool<byte>;
