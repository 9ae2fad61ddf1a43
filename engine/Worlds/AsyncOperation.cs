namespace Borvane.Engine;

/// <summary>
/// An operation that takes some frames. It starts with the call that returns it, and completes on the world's thread.
/// </summary>
public class AsyncOperation
{
    private Action<AsyncOperation>? completed;
    private float progress;

    public bool IsDone { get; private set; }

    /// <summary>0 to 1.</summary>
    public virtual float Progress => IsDone ? 1 : progress;

    /// <summary>False once it was released.</summary>
    public bool IsValid { get; private set; } = true;

    /// <summary>Why it failed; null after a success.</summary>
    public Exception? Error { get; private set; }

    /// <summary>Raised once, at the end. Handlers that are added later are called at once.</summary>
    public event Action<AsyncOperation> Completed
    {
        add
        {
            if (IsDone)
                value(this);
            else
                completed += value;
        }
        remove => completed -= value;
    }

    public void Report(float part) => progress = Math.Clamp(part, 0, 1);

    public void Release() => IsValid = false;

    public void Fail(Exception error)
    {
        Error = error;
        Finish();
    }

    public void Succeed() => Finish();

    private void Finish()
    {
        if (IsDone)
            throw new InvalidOperationException("The operation has ended already.");

        IsDone = true;
        var waiting = completed;
        completed = null;
        World.Current.Log.Tell(waiting, told => told(this));
    }
}

/// <summary>An operation with a result.</summary>
public class AsyncOperation<T> : AsyncOperation
{
    public T? Result { get; private set; }

    public void Succeed(T result)
    {
        Result = result;
        Succeed();
    }
}
