namespace KXFrameWork.Rpc;

public class CallInfoComplexVoid : CallInfoComplex;
