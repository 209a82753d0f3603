namespace Kelmora.Engine;

/// <summary>A piece of work for one worker thread. It touches only what its fields hand it.</summary>
public interface IJob
{
    void Execute();
}
