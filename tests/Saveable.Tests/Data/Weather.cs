namespace KXFrameWork.SPojo.Tests;

public enum Weather { Clear, Rain, Snow }
