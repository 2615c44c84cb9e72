namespace MLib;

public abstract class ByteBufferPoolStatus : BufferPoolStatus<byte>;
