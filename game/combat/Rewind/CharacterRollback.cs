using Borvane.Game.Core;

namespace Borvane.Game.Combat;

/// <summary>Remembers where a character was, and moves it there while a shot is tested. Only on the server.</summary>
public sealed class CharacterRollback : NetworkComponent
{
    private const int MAX_SNAPSHOTS = 60;

    private readonly CircularBuffer<Vector3> snapshots = new(MAX_SNAPSHOTS);
    private readonly CompositeDisposable disposables = [];
    private Vector3 present;
    private bool hasRollbacked;

    protected override void ServerStarted()
    {
        var service = ServiceLocator.Resolve<ICharacterRollbackManager>();
        snapshots.Clear();
        disposables.Add(service.OnCreateSnapshot.Subscribe(_ => snapshots.Enqueue(Position)));
        disposables.Add(service.OnRollback.Subscribe(Rollback));
        disposables.Add(service.OnReturn.Subscribe(_ => Return()));
    }

    protected override void ServerStopped()
    {
        Return();
        disposables.Clear();
    }

    private void Rollback(RollbackRequest request)
    {
        // Without snapshots yet, a character that has just spawned stays where it is.
        if (request.Shooter == NetworkObject || snapshots.Count == 0)
            return;

        if (hasRollbacked)
        {
            Log.Error("Can't rollback twice", this);
            return;
        }

        hasRollbacked = true;
        present = Position;
        var index = Math.Max(0, snapshots.Count - 1 - (int)request.Ticks);
        var newer = snapshots[index];
        var older = snapshots[Math.Max(0, index - 1)];
        Position = Vector3.Lerp(newer, older, (float)Math.Clamp(request.Percent / 100, 0, 1));
    }

    private void Return()
    {
        if (!hasRollbacked)
            return;

        hasRollbacked = false;
        Position = present;
    }
}
