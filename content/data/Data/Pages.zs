{
	"items":{
		{
			"type":"Zentro.Page", "ID":"Loading", "storageElementFlags":"2", "defaultMode":"2",
			"panels":{
				{"type":"Zentro.Page+PanelInfo", "linkID":"1", "mode":"0"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"10", "mode":"0"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"11", "mode":"0"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"12", "mode":"0"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"13", "mode":"0"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"14", "mode":"0"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"15", "mode":"0"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"16", "mode":"0"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"17", "mode":"0"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"18", "mode":"0"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"19", "mode":"0"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"20", "mode":"1"}
			}
		},
		{
			"type":"Zentro.Page", "ID":"Field", "defaultMode":"2",
			"panels":{
				{"type":"Zentro.Page+PanelInfo", "linkID":"1", "mode":"1"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"10", "mode":"0"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"11", "mode":"0"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"12", "mode":"1"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"13", "mode":"1"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"14", "mode":"0"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"15", "mode":"0"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"16", "mode":"0"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"17", "mode":"0"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"18", "mode":"0"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"19", "mode":"0"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"20", "mode":"0"}
			}
		},
		{
			"type":"Zentro.Page", "ID":"Map",
			"panels":{
				{"type":"Zentro.Page+PanelInfo", "linkID":"10", "mode":"1"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"100", "mode":"2"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"101", "mode":"2"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"102", "mode":"2"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"103", "mode":"2"}
			}
		},
		{
			"type":"Zentro.Page", "ID":"LevelSelected",
			"panels":{
				{"type":"Zentro.Page+PanelInfo", "linkID":"10", "mode":"1"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"11", "mode":"1"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"100", "mode":"2"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"101", "mode":"2"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"102", "mode":"2"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"103", "mode":"2"}
			}
		},
		{
			"type":"Zentro.Page", "ID":"Boosters",
			"panels":{
				{"type":"Zentro.Page+PanelInfo", "linkID":"12", "mode":"1"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"14", "mode":"1"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"100", "mode":"2"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"101", "mode":"2"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"102", "mode":"2"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"103", "mode":"2"}
			}
		},
		{
			"type":"Zentro.Page", "ID":"Store", "defaultMode":"2",
			"panels":{
				{"type":"Zentro.Page+PanelInfo", "linkID":"14", "mode":"0"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"15", "mode":"1"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"17", "mode":"0"}
			}
		},
		{
			"type":"Zentro.Page", "ID":"Pause",
			"panels":{
				{"type":"Zentro.Page+PanelInfo", "linkID":"12", "mode":"1"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"13", "mode":"1"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"16", "mode":"1"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"100", "mode":"2"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"101", "mode":"2"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"102", "mode":"2"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"103", "mode":"2"}
			}
		},
		{
			"type":"Zentro.Page", "ID":"GoalsAreReached",
			"panels":{
				{"type":"Zentro.Page+PanelInfo", "linkID":"12", "mode":"1"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"13", "mode":"1"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"17", "mode":"1"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"100", "mode":"2"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"101", "mode":"2"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"102", "mode":"2"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"103", "mode":"2"}
			}
		},
		{
			"type":"Zentro.Page", "ID":"LevelComplete",
			"panels":{
				{"type":"Zentro.Page+PanelInfo", "linkID":"12", "mode":"1"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"18", "mode":"1"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"100", "mode":"2"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"101", "mode":"2"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"102", "mode":"2"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"103", "mode":"2"}
			}
		},
		{
			"type":"Zentro.Page", "ID":"LevelFailed",
			"panels":{
				{"type":"Zentro.Page+PanelInfo", "linkID":"12", "mode":"1"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"19", "mode":"1"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"100", "mode":"2"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"101", "mode":"2"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"102", "mode":"2"},
				{"type":"Zentro.Page+PanelInfo", "linkID":"103", "mode":"2"}
			}
		}
	}
}
