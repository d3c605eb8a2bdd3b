{
	"items":{
		{
			"type":"Zentro.Page",
			"ID":"Loading",
			"storageElementFlags":"2",
			"defaultMode":"2",
			"panels":{ { "type":"Zentro.Page+PanelInfo", "linkID":"1", "mode":"0" } }
		},
		{
			"type":"Zentro.Page",
			"ID":"Field",
			"defaultMode":"2",
			"panels":{ { "type":"Zentro.Page+PanelInfo", "linkID":"1", "mode":"1" } }
		}
	}
}
